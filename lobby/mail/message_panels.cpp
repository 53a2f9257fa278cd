/*
 * Fills a picture viewer from an event and turns its pages with two buttons. Pictures are
 * collected in images_, and the current page number decides which of the buttons are visible.
 */
#include "lobby/mail/message_panels.h"
#include "lobby/chat/events.h"
#include "lobby/profile/events.h"
#include "lobby/rooms/events.h"
#include "lobby/settings/events.h"

namespace GameUI {
// ---- Pictures

void MessageImgPanel::OnShow() {
    pageMask->SetInteractable(false);   // only the buttons turn the pages
    Listen<&MessageImgPanel::OnPictures>(LobbyEvent::LOBBY_COMMON_WINDOW_IMG_LIST);
    RefreshButtons();
}

void MessageImgPanel::OnHide() {
    // OnPictures appends, so without this the next opening would begin with the old pictures.
    images_.clear();
    list->SetCount(0);
    titleText->SetText("");
}

void MessageImgPanel::OnPictures(const MessageImgArgs& args) {
    titleText->SetText(args.str);
    images_.insert(images_.end(), args.ImgList.begin(), args.ImgList.end());
    list->Show(images_);
    curPage_ = 1;
    RefreshButtons();
}

void MessageImgPanel::RefreshButtons() {
    leftButton->SetActive(curPage_ > 1);
    rightButton->SetActive(curPage_ < int(images_.size()));
}

void MessageImgPanel::Turn(int step) {
    const int page = curPage_ + step;
    // With three pictures, a step of 1 from page 3 gives 4, and nothing happens.
    if (pageMask->isScrolling() || page < 1 || page > int(images_.size())) return;
    curPage_ = page;
    // UIPage counts from 0, curPage_ from 1.
    pageMask->SetCurrentPage(page - 1);
    RefreshButtons();
}

void MessageImgPanel::MessageImgIndex::OnRefresh() { image->SetSprite(Entry(messageImgPanel.images_).get()); }
}   // namespace GameUI
