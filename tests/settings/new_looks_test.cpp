/*
 * Judges by the pixels on the screen whether newly unlocked models are well presented. For each
 * model in the table the panel is opened and photographed with and without the model, and the
 * pixels that differ give its extent and area. These are then held against limits in interface
 * units, which do not depend on the size of the window.
 */
#include "core/global.h"
#include "engine/platform/device.h"
#include "engine/platform/window.h"
#include "engine/render/pixels.h"
#include "protocol/records/character.h"
#include "settings/unlock/unlock_panel.h"
#include "settings/unlock/unlock_param.h"
#include "tables/function_showDB.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

namespace {

// The part of the screen that changes when the model is hidden, in interface units from the middle.
struct Sighting {
    // Starts inside out, so that the first differing pixel sets all four sides. If none differs,
    // `length()` is -720 and the check for the size fails.
    int left = 640, right = -640, bottom = 360, top = -360, area = 0;

    int length() const { return std::max(right - left, top - bottom); }
};

// Returns the largest difference among the three lower bytes; the highest byte is ignored.
int difference(uint32_t a, uint32_t b)
{
    int most = 0;
    for (int part = 0; part < 24; part += 8)
        most = std::max(most, std::abs(int(a >> part & 255) - int(b >> part & 255)));
    return most;
}

Sighting sightingOf(const Ref<Node>& model)
{
    constexpr int plain = 40;  // the rim of a shadow and the glow of a spark differ less
    const auto with = engine::Window::picture();
    // No frame passes between the two pictures, so nothing else has moved. The model stays hidden
    // afterwards.
    model->setActive(false);
    const auto without = engine::Window::picture();
    // At a height of 360 one pixel is 2 units wide and adds 4 to the area; column 0 of 640 lies at
    // x = -640.
    const int unit = 720 / with->height;
    Sighting seen;
    for (int row = 0; row < with->height; ++row)
        for (int column = 0; column < with->width; ++column) {
            if (difference(with->row(row)[column], without->row(row)[column]) <= plain)
                continue;
            const int x = (column - with->width / 2) * unit, y = (with->height / 2 - row) * unit;
            seen = {std::min(seen.left, x), std::max(seen.right, x), std::min(seen.bottom, y),
                    std::max(seen.top, y), seen.area + unit * unit};
        }
    return seen;
}

struct NewLooks : Playing {
    NewLooks() { resize(640, 360); }  // a quarter of the pixels will do
    ~NewLooks() override { resize(1280, 720); }

    static void resize(int width, int height)
    {
        Device::setup().screenWidth = width;
        Device::setup().screenHeight = height;
        frames(2);
    }
    // Expects the model to be large enough, and to stand between the ribbon and its name.
    void expectWellShown(int32_t id)
    {
        announceUnlocked(id);
        for (int step = 0; step < 12; ++step)  // until the reveal is over
            sandbox::HeldClock::step(0.4);
        const auto panel = shown<UnLockPanelData>();
        ASSERT_TRUE(panel);
        const Sighting seen = sightingOf(panel->mModTran->node());
        EXPECT_GE(seen.length(), 180) << "too small";
        // A model 180 units long must cover at least 648 square units, which are 162 pixels here.
        EXPECT_GE(seen.area, seen.length() * seen.length() / 50) << "seen from its edge";
        EXPECT_TRUE(seen.left >= -300 && seen.right <= 300 && seen.bottom >= -140 &&
                    seen.top <= 245)
            << "x " << seen.left << " to " << seen.right << ", y " << seen.bottom << " to "
            << seen.top;
        UIManager::Close("unlockpanel");
        frames(2);
    }
};

TEST_F(NewLooks, AreShownWholeAndFromTheirBroadSide)
{
    constexpr int32_t model = 2, weapon = 1;
    for (const auto& [id, row, removed] : JsonDB::function_showDBDict) {
        if (row->_type != model)
            continue;
        // Weapons are tried with the jobs 100 to 103, other models with job 100 alone.
        const int32_t lastJob = Global::GetModelType(row->_modelID) == weapon ? 103 : 100;
        for (int32_t job = 100; job <= lastJob; ++job) {
            SCOPED_TRACE(Text(row->_desc) + " of job " + std::to_string(job));
            hero().mJob = job;
            expectWellShown(id);
        }
    }
}

}
