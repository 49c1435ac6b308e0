#pragma once
#include "protocol/MailBoxData.h"
#include "server/Visit.h"

// What lies in players' mailboxes.
namespace OrdovaServer {

// Delivers a letter, and shows it to the player's games at once. Its id and date are filled in here. Of the
// friend requests of one player only the newest stays.
void SendMail(Visit &visit, const std::string &userId, OrdovaService::UserMailBoxItemData letter);
// A friend request was answered elsewhere, or taken back.
void TakeBackRequest(Visit &visit, const std::string &userId, const std::string &requesterUserId);

} // namespace OrdovaServer
