/*
 * Reads particle emitters from templates, hangs them under the canvas and checks how many
 * particles live and what mesh they give.
 */
#include "engine/motion/Particles.h"

#include "engine/OnScreen.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Window.h"

class ParticlesOnScreen : public OnScreen {
protected:
    Particles& FromTemplate(std::string const& object, std::string const& attributes) {
        auto const read = Template::Parse("test", "<object " + object + "><Particles " + attributes + "/></object>");
        return *read->Instantiate(&canvas->Owner()).Get<Particles>();
    }
};

TEST_F(ParticlesOnScreen, OffLeavesTheLivingOnes) {
    Particles& sparks = FromTemplate("name=\"sparks\"", R"(rate="100" life="0.5 0.5" burst="7")");
    EXPECT_EQ(sparks.LivingCount(), 7u);
    // At rate 100, twenty frames add about twenty to the burst of 7, so a frame lasts 0.01
    // seconds. None has reached its life of 0.5 yet.
    Frames(20);
    EXPECT_NEAR(static_cast<double>(sparks.LivingCount()), 27, 1);
    sparks.SetEmitting(false);
    Frames(20);
    EXPECT_NEAR(static_cast<double>(sparks.LivingCount()), 27, 1);
    // The youngest were born at 0.2 and die by 0.7; this is 0.75.
    Frames(35);
    EXPECT_EQ(sparks.LivingCount(), 0u);
    sparks.SetEmitting(true);
    EXPECT_EQ(sparks.LivingCount(), 7u);
    sparks.Owner().SetActive(false);
    EXPECT_EQ(sparks.LivingCount(), 0u);
}

TEST_F(ParticlesOnScreen, FlyGrowAndChangeColor) {
    Particles& one =
        FromTemplate("size=\"0 0\"", R"(rate="0" life="1 1" speed="100 100" direction="90 90" gravity="-200"
        size="10 10" endSize="3" colors="#ff0000 #0000ff00")");
    // The rate is 0, so this is the only particle.
    one.Emit(1);
    Frames(50);
    Mesh mesh;
    one.BuildMesh(mesh);
    ASSERT_EQ(mesh.VertexCount(), 4u);
    // Corners 0 and 2 are opposite, so their mean is the centre: 100 * 0.5 up, less 200 * 0.5 *
    // 0.5 / 2 for gravity.
    EXPECT_NEAR((mesh.positions[0].y + mesh.positions[2].y) / 2, 50 - 25, 1.5f);
    EXPECT_NEAR(mesh.positions[2].x - mesh.positions[0].x, 20, 0.5f);
    EXPECT_NEAR(mesh.colors[0].r, 128, 3);
    EXPECT_NEAR(mesh.colors[0].b, 128, 3);
    EXPECT_NEAR(mesh.colors[0].a, 128, 3);
}
