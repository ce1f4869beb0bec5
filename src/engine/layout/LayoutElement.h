// The size an object wants, said outright; it overrules what texts and groups on the same object ask for.
//
//     <LayoutElement preferredHeight="84" flexibleWidth="1.35"/>
#pragma once
#include "engine/layout/Layout.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;

// Setters hand their float to Set, while enabling, disabling and outside changes to the fields go
// straight to TellGroup. The getters return the fields as they stand, without working anything
// out.
class LayoutElement : public Component, public ILayoutElement {
public:
    void SetMinHeight(float to) { Set(minHeight, to); }
    void SetPreferredWidth(float to) { Set(preferredWidth, to); }
    void SetPreferredHeight(float to) { Set(preferredHeight, to); }
    void SetFlexibleWidth(float to) { Set(flexibleWidth, to); }
    void SetFlexibleHeight(float to) { Set(flexibleHeight, to); }
    // Set takes a float by reference, so this flag needs a setter of its own.
    void SetIgnoreLayout(bool on);

    float MinWidth() const override { return minWidth; }
    float MinHeight() const override { return minHeight; }
    float PreferredWidth() const override { return preferredWidth; }
    float PreferredHeight() const override { return preferredHeight; }
    float FlexibleWidth() const override { return flexibleWidth; }
    float FlexibleHeight() const override { return flexibleHeight; }
    int LayoutPriority() const override { return priority; }
    bool IgnoresLayout() const override { return ignoreLayout; }

    void OnEnable() override { TellGroup(); }
    void OnDisable() override { TellGroup(); }
    // A keyframe track writes floats straight into a component, past the setters, and then calls
    // FieldsChanged; without this override such a change would not reach TellGroup.
    void FieldsChanged() override { TellGroup(); }

private:
    friend struct Describe<LayoutElement>;
    void Set(float& field, float to);
    void TellGroup();

    // The sizes begin at -1 and not at 0, so a field nobody has set differs from one set to 0.
    float minWidth = -1;
    float minHeight = -1;
    float preferredWidth = -1;
    float preferredHeight = -1;
    float flexibleWidth = -1;
    float flexibleHeight = -1;
    int priority = 1;
    bool ignoreLayout = false;
};
