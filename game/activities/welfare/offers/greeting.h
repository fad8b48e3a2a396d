#pragma once

#include "core/custom_behavior.h"
#include "guides/new_player_tips_data.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
}

// Greets a new character with the gift of his first login, when the server says so.
class BTNewPlayerPanelData : public NewPlayerTipsData {
public:
    void PlayGradientAlpha() override;  // called when a button was pressed or the time is up
    void Close() override;

    Ref<Sprite> effect_tf;
    Ref<TextureWidget> word_tex;
    Ref<Grid> item_grid;

protected:
    void onStart() override;
    void onDestroy() override;

private:
    void askForGift();

    bool isLeaving = false, hasAsked = false;
    EffectSlot light{this};
};

// The row of a reward in pages that scripts build. A tap tells them the row's id.
class AwardpanelData : public CustomBehavior {
public:
    void GetrewardClick();

    int32_t m_State = 0;  // for scripts
    int32_t id = 0;
    Callback<Value> GetrewardLogic;
};
