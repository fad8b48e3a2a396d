/*
 * Drives two developer tools the way a person at the panel would, by filling input fields and
 * calling the button handlers, against table rows that the tests put in place. The setting panel
 * copies a row into text fields and writes the fields back into the row. It reports through
 * ADDTASKTIPS messages, which the fixture gathers in alerts and which are read after a further
 * frame. The attack player is run in fixed time steps instead.
 */
#include "actors/developer_tools/ani_setting_panel_tool.h"
#include "actors/developer_tools/animation_play_tools.h"
#include "core/events/event_ids.h"
#include "engine/animation/animator.h"
#include "engine/assets/resource.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "tables/camera_shake_eff_configDB.h"
#include "tables/jumpmapDB.h"
#include "tables/jumpmapdataDB.h"
#include "tests/kit/client_test.h"

using testing::ElementsAre;
using testing::StartsWith;

namespace {

struct AnimationTools : ClientTest {
    Ref<AniSettingPanelTool> tool =
        instantiate(builtin<Node>("anisettingpaneltool"), node)->component<AniSettingPanelTool>();
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
};

TEST_F(AnimationTools, AJumpChangesWholeOrNotAtAll)
{
    jumpmapDB& jump = row(JsonDB::jumpmapDBDict, 1);
    jump._donwplot = {12.7f, 30};
    jumpmapdataDB& leap = row(JsonDB::jumpmapdataDBDict, 2);
    leap._flyingtime = 800;
    leap._jumpMiddlePointData = {{0.5f, 40}, {1, 0}};
    tool->idInput->setValue("1");
    tool->GetOrginDataButton();
    tool->idAniInput->setValue("2");
    tool->GetOrginDataButton();
    // The landing point loses its fraction on the way into the field, 12.7 becoming 12, while the
    // middle points keep theirs.
    EXPECT_EQ(tool->targetInput->value(), "12;30");
    EXPECT_EQ(tool->jumpMiddlePointDataInput->value(), "0.5;40|1;0");
    EXPECT_EQ(tool->aniInput3->value(), "800");

    tool->aniInput3->setValue("900");
    tool->targetInput->setValue("5;x");
    // The x is no number, so the whole write is refused: the valid 900 typed beside it must not
    // reach its row either.
    tool->SetAniData();
    EXPECT_EQ(leap._flyingtime, 800);
    tool->targetInput->setValue("5;6");
    tool->SetAniData();
    EXPECT_EQ(leap._flyingtime, 900);
    EXPECT_EQ(leap._jumpMiddlePointData[0].x, 0.5f);
    EXPECT_EQ(jump._donwplot.y, 6);
    frames(1);
    EXPECT_THAT(taken<Text>(alerts), ElementsAre(StartsWith("settingTool-->"),
                                                 StartsWith("settingTool-->"), "设置跳跃数据成功"));
}

TEST_F(AnimationTools, AShakeIsKeptUnderItsId)
{
    row(JsonDB::camera_shake_eff_configDBDict, 1);
    tool->vertical_decay_ip->setValue("0.25");
    tool->horizontal_count_ip->setValue("3");
    // No id is typed yet, so this click only asks for one. The values stay in the fields, and the
    // next click stores them under 7.
    tool->SetShakeClick();
    tool->id_ip->setValue("7");
    tool->SetShakeClick();
    frames(1);
    EXPECT_THAT(taken<Text>(alerts), ElementsAre("请输入正确的id！！", "设置成功！！"));
    EXPECT_EQ(JsonDB::Get_camera_shake_eff_configDB(7)->_horizontal_count, 3);

    // Id 8 comes first because it has no row and turns the field to 0. The 0.25 shown afterwards
    // must therefore come from row 7 and cannot be left over from typing.
    for (const auto& [id, decay] : {std::pair("8", "0"), {"7", "0.25"}}) {
        tool->id_ip->setValue(id);
        tool->GetShakeClick();
        EXPECT_EQ(tool->vertical_decay_ip->value(), decay);
    }
}

TEST_F(AnimationTools, AttacksRepeatUntilTheyAreStopped)
{
    tip("A_P_T_10535", "!");
    const auto player = node->add<AnimationPlayTools>();
    player->animator = node->add<Animator>();
    player->hurtText = node->add<Label>();
    player->attackSpeed = 0.4f;
    // Writes one sign for each frame of 0.1 seconds, read before the step. With an attack every
    // 0.4 seconds the hits fall on frames 0 and 4, and the next would fall on frame 8, inside the
    // last watch, had the attacks not been stopped.
    const auto watch = [&](int frames) {
        Text seen;
        for (int frame = 0; frame < frames; ++frame, App::step(0.1))
            seen += player->hurtText->text().empty() ? "." : "!";
        return seen;
    };
    player->PlayAttackAnim();
    EXPECT_EQ(watch(2), "!.");
    player->PlayAttackAnim();  // the attacks run already
    EXPECT_EQ(watch(4), "..!.");
    player->StopAttackAnim();
    EXPECT_EQ(watch(4), "....");
}

}
