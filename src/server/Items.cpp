#include "server/Subjects.h"
#include "server/World.h"

// What players own.
namespace OrdovaServer {
using namespace OrdovaService;

static std::vector<UserItemData> GetUserItemData(Visit &visit, const std::string &) {
    return visit.Player().User.UserItems;
}

void OpenItems(Answers &answers) {
    answers.On(Calls::GetUserItemData, &GetUserItemData);
}

} // namespace OrdovaServer
