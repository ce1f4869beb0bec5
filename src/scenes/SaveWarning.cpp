/*
 * Turns a reported save failure into a debt that lasts across frames and is paid when no scene
 * loads and no dialog is in the way. Showing the message does not settle it, but either answer
 * does.
 */
#include "scenes/SaveWarning.h"

#include "app/Quizora.h"
#include "data/local/Database.h"
#include "engine/frame/RunState.h"
#include "engine/frame/Time.h"
#include "scenes/BaseModals.h"
#include "services/language/records/Translation.h"
#include "ui/dialogs/ConfirmationModal.h"

namespace SaveWarning {
namespace {

struct Warning {
    bool owed = false;
    double quietUntil = 0;
};

// A message that is closing has left the stack, but has not told of its answer yet.
bool IsTaken(BaseModals const& modals) {
    auto const* const message = modals.Find<ConfirmationModal>();
    return modals.NumberOfModalsOnStack() > 0 || (message && message->Owner().ActiveSelf());
}

void NoteAsRead() {
    constexpr double secondsBetweenWarnings = 60;
    // Replaces the whole record, which also sets owed back to false.
    RunState<Warning>() = {.quietUntil = Time::RealNow() + secondsBetweenWarnings};
}

}

void ShowIfOwed(BaseModals& modals) {
    auto& warning = RunState<Warning>();
    // Closed at 100 s, the message is quiet until 160: a report at 130 is dropped, one at 160
    // counts.
    if (Com::Tarv::Sqlite::Database::TakeCannotSave() && Time::RealNow() >= warning.quietUntil) warning.owed = true;
    if (!warning.owed || Quizora::Instance().SceneLoadInProgress() || IsTaken(modals)) return;
    modals.ShowConfirmationModal({.Title = TranslationStore::GetText("cannot_save.title"),
                                  .Description = TranslationStore::GetText("cannot_save.body"),
                                  .OnCancel = NoteAsRead,
                                  .OnOk = NoteAsRead});
}

}
