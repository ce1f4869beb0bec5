// A popup from the inbox: a picture, a button that is a picture, too, and another button to dismiss it. Both pictures
// are downloaded. Without them it goes away again, and counts as unread.
#pragma once
#include "services/inbox/library/BaseSystemMessage.h"

class Image;
class JButton;
class SceneObject;
namespace tarv::inbox {
class PopupMessage;
}

class InboxPopupMessageView : public Com::Tarv::Inbox::BaseSystemMessage {
public:
    void Initialize(tarv::inbox::UserSystemMessageResponse const& message) override;
    // As its button does.
    void Dismiss();

private:
    friend struct Describe<InboxPopupMessageView>;

    void LoadImages(tarv::inbox::PopupMessage const& popup);
    void LoadImage(std::string const& url, Ref<Image> const& image, Callback onLoaded);
    void SetMainImageContentActive(bool on);
    void OnActionButtonTapped(std::string const& action, std::string const& link);
    void DismissMessage(Com::Tarv::Inbox::ClickType click, bool actionAlsoPerformed);
    void Leave();

    Ref<Image> mainImage;
    Ref<SceneObject> mainImageBackground;
    Ref<JButton> actionButton;
    Ref<JButton> dismissButton;

    std::string msgId;
    std::vector<std::string> msgTriggers;
};
