// A page that covers the home panel: the stages, the goals, the mailbox. The panel keeps them on a stack and shows the
// one on top.
#pragma once
#include "core/flow/EventListeningBehaviour.h"

class HomeSubView : public EventListeningBehaviour {
public:
    bool IsShown = false;

    // It has come to the top and is active.
    virtual void OnShown() {}
    // It is about to be deactivated, be it because another page covers it.
    virtual void OnHidden() {}
    // It has left the stack, whichever way, and what it covered shows again.
    virtual void OnClosed() {}
    // True when it deals with the back key itself; otherwise the panel closes it.
    virtual bool HandleBackButton() { return false; }
};
