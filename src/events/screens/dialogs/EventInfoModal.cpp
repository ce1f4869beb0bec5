/*
 * Fills the modal from a page of event information: it clears the old rows, makes one
 * EventInfoItem per text reference and sizes the frame to the number of rows.
 */
#include "events/screens/dialogs/EventInfoModal.h"

#include "core/numbers/Numbers.h"
#include "core/texts/Utf8.h"
#include "events/records/EventInfoData.h"
#include "events/screens/dialogs/EventInfoItem.h"
#include "ui/ScreenKit.h"

template <> struct Describe<EventInfoModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "EventInfoModal";
    static constexpr FieldList fields{
        Member<&EventInfoModal::frame>,
        Member<&EventInfoModal::title>,
        Member<&EventInfoModal::eventInfoSectionInstantiator>,
    };
};
template struct Registered<EventInfoModal>;

static constexpr float heightWithoutLines = 240;
static constexpr float heightOfLine = 122;

void EventInfoModal::Initialize(Data const& data) {
    // The callback is copied into the action, because the button may be pressed long after `data`
    // is gone.
    SetCloseAndBackButtonAction([this, onClose = data.OnClose] { Dismiss(onClose); });
    eventInfoSectionInstantiator->DestroyAllObjects();
    if (!data.EventInfoData) return;
    auto const& page = *data.EventInfoData;
    title->SetText(Utf8::ToUpper(TranslationStore::GetText(page.TitleReference)));
    // Numbers the icons from 0 and ends as the row count: three rows use the prefix with 0, 1 and
    // 2, and leave 3.
    int number = 0;
    for (auto const& text : page.ItemTranslationsReference)
        eventInfoSectionInstantiator->InstantiateOneOfMany<EventInfoItem>()->Initialize(
            page.IconPrefabPrefixes + NumberText(number++), TranslationStore::GetText(text));
    // Three rows give 240 + 3 * 122 = 606.
    frame->Transform().SetHeight(heightWithoutLines + heightOfLine * static_cast<float>(number));
}
