#include "server/Mail.h"
#include "server/Secrets.h"

namespace OrdovaServer {
using namespace OrdovaService;

namespace {
struct Mailbox {
    static constexpr const char *Kind = "Mailbox"; // owner: the player

    std::vector<UserMailBoxItemData> Letters;
    static void List(Engine::RecordFields &fields) { fields.Add<&Mailbox::Letters>(); }
};
} // namespace

void SendMail(Visit &visit, const std::string &userId, UserMailBoxItemData mail) {
    mail.Id = RandomGuid();
    mail.CreatedDate = visit.Now();
    visit.Of<Mailbox>(userId).Letters.push_back(mail);
    visit.Push(userId, "OnMailItemReceived", mail);
}

void TakeBackRequest(Visit &visit, const std::string &userId, const std::string &requesterUserId) {
    std::erase_if(visit.Of<Mailbox>(userId).Letters, [&](const UserMailBoxItemData &mail) {
        return mail.ItemType == MailBoxItemType::FriendRequest && mail.RequesterUserId == requesterUserId;
    });
}

} // namespace OrdovaServer
