// An expert's portrait: the face, and over it the things that tell the trade.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"

class Image;
class ShapeMask;
namespace Model {
struct ColoredSprite;
}

namespace View {

class ExpertItem : public Component {
public:
    void Initialize(std::vector<Model::ColoredSprite> const& layers, bool circleMask = false);
    void SetCircleMaskEnabled(bool on);
    // All that is seen of an expert whom the player hasn't met.
    void SetSilhouette(bool on);
    // Among the game's pictures, else among those that came with events. None when neither has it.
    std::shared_ptr<Sprite const> GetSprite(std::string const& name) const;

private:
    friend struct Describe<ExpertItem>;

    std::vector<Ref<Image>> images; // from the back to the front
    Ref<ShapeMask> circleMask;
    bool large = false; // takes a picture's larger form, where it has one
    Color silhouetteColor;
    std::vector<Color> colors;
};

}
