// The message dialog stands below the items, so the icon that it may show is supplied from here.
#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/dialogs/ConfirmationModal.h"

void ConfirmationModal::PutIconInto(Utilities::PrefabInstantiator& slot, std::string const& itemReference) {
    ItemIconHelper::Instance().SetIcon(slot, ItemIconDescriptor(itemReference));
}
