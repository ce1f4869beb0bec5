// The mailbox's page: an invitation to bring friends and to sign in, and below them the player's messages.
#pragma once
#include "lobby/screens/home/HomeSubView.h"

template <class T> struct Describe;
class JButton;
class ScrollList;

class MailboxView : public HomeSubView {
public:
    void Initialize(Callback closeAction);
    void RefreshEntries();

private:
    friend struct Describe<MailboxView>;

    Ref<ScrollList> scrollList;
    Ref<JButton> closeButton;
};
