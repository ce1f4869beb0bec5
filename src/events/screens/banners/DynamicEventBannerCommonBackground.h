// The background that events without one of their own share, in the colours of each.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/graphics/Graphic.h"

class DynamicEventBannerCommonBackground : public Component {
public:
    void SetColor(Color const& accent1, Color const& accent2, Color const& background);
    // From the entries "foreground1", "foreground2" and "background".
    void SetColor(ColorDictionary const& accentColors);

private:
    friend struct Describe<DynamicEventBannerCommonBackground>;

    Ref<Graphic> foregroundAccent1;
    Ref<Graphic> foregroundAccent2;
    Ref<Graphic> backgroundGradient;
};
