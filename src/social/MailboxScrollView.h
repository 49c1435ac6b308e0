#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "protocol/MailBoxData.h"
#include "views/Letter.h"
#include <set>

namespace Ordova {
inline namespace UI {

// The player's letters. Each says what it is about, and has a button where something can be done.
class MailboxScrollView : public VantikScrollAdapterOf<Views::Letter> {
public:
    using Letter = OrdovaService::UserMailBoxItemData;

    std::function<void(const Letter &)> Collected, Accepted, Deleted; // its buttons
    std::function<bool(const Letter &)> IsUnread;
    std::function<void(const Letter &)> Read; // the pointer, or the pad's choice, has left it
    std::set<std::string> AcceptedIds;        // of friend requests: they stay until the mailbox closes
    std::set<std::string> BusyIds;            // the answer is under way

    void ShowItems(std::vector<Letter> letters);
    void DeleteSelected();   // by a pad: a gift as well, which has no button for that
    void OnFrame() override; // how long gifts can be claimed

protected:
    void OnRowMade(const Views::Letter &row) override;
    void UpdateViewsHolder(const Views::Letter &row, int index) override;

private:
    void ShowPicture(const Views::Letter &row, const Letter &letter);
    void ShowButtons(const Views::Letter &row, const Letter &letter) const;
    std::string TextOf(const Letter &letter) const;
    std::string TextOfNotification(const Letter &letter) const;
    void UpdateExpiry(const Views::Letter &row, const Letter &letter) const;
    void LeaveRow(const Views::Letter &row);

    std::vector<Letter> mLetters;
    std::vector<Views::Letter> mRows;
};

} // namespace UI
} // namespace Ordova
