/*
 * Runs the panel of the quiz on the map. A new question clears the marks of the last one, fills
 * the texts and starts the countdown; then the choice lights up A or B, and the result puts a tick
 * or a cross on whichever side is lit, so results depend on the choice or on HandleTalk3 lighting
 * a side first. Gift states and the number of right answers arrive separately and meet in
 * RefreshReward. Creation hides neighbouring buttons and destruction brings them back.
 */
#include "activities/quiz/quiz_map_panel.h"

#include "activities/quiz/quiz_end.h"
#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/tweener.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/icons/icons_manager_data.h"
#include "main_screen/mini_map/little_map_data.h"
#include "messages/QuanMinDaTiSpace.h"
#include "tables/answer_configDB.h"
#include "tables/question_databaseDB.h"
#include "ui/color_format_helper.h"

using namespace QuanMinDaTiSpace;

// Sprites for a right and a wrong answer, handed to markChoice.
static constexpr const char *rightMark = "btn_queren", *wrongMark = "btn_jujue";

// Shows or hides the buttons that would lie under the panel.
static void showNeighbours(bool shown)
{
    // onCreate sends false and onDestroy true. The two calls must stay paired, or the buttons
    // remain hidden after the panel is gone.
    for (const int32_t neighbour :
         {LocalMsgType::SET_HOOK_BUTTON_ACTIVE, LocalMsgType::SET_BECOME_STRONG_BUTTON_ACTIVE,
          LocalMsgType::SET_FUNCTION_PREVIEW_ACTIVE})
        MsgDispatch::SendMsg(neighbour, shown);
}

static void playBanner(const Ref<Node>& banner)
{
    banner->setActive(true);
    const auto slide = banner->component<engine::PositionTween>();
    // Rewinds first, so that a banner that has already played slides in again from its start.
    slide->toBeginning();
    slide->playForward();
}

// Takes a pointer to a member, so both rings share the lookup of row 1 and differ in the link they
// read from it. Without that row a click does nothing.
static void follow(Text answer_configDB::* link)
{
    if (const Ref<answer_configDB> settings = JsonDB::answer_configDBDict.get(1))
        Game::runLink(*settings.*link);
}

void QuanMinDaTiData::onCreate()
{
    showNeighbours(false);
    listen(LocalMsgType::SWITCH_RIGHT_DOWN, &QuanMinDaTiData::SwitchRightDown);
}

// The question lies in the side panel of the map, which stays open, so it must be destroyed here.
void QuanMinDaTiData::onDestroy()
{
    // The node may already be on its way out with its parent, and then it is not destroyed a
    // second time.
    if (questionLeft_tf && !questionLeft_tf->dying())
        destroy(questionLeft_tf);
    showNeighbours(true);
    MsgDispatch::SendMsg("TopTips_Close");
    // The main screen or its map can be gone by now, so each step is checked before the icons are
    // shown again.
    const Ref<LittleMapData> map = Global::uiMsgReceive ? Global::uiMsgReceive->littleMap : nullptr;
    if (map && map->iconsManagerData)
        map->iconsManagerData->mObj->setActive(true);
}

void QuanMinDaTiData::Init(const Value& param)
{
    // Without a parameter the panel opens with no question and waits for a call of
    // ShowLeftQuestion.
    if (param)
        ShowLeftQuestion(param.to<Ref<LeftDisplay>>());
}

void QuanMinDaTiData::SetLeftParent(const Ref<Node>& parent)
{
    questionLeft_tf->setParent(parent);
    // Puts the question at the origin of its new parent, whatever offset it had before.
    questionLeft_tf->setLocalPosition({});
}

void QuanMinDaTiData::ShowLeftQuestion(const Ref<LeftDisplay>& info)
{
    constexpr double secondsOfBanner = 3;
    // Clears everything the last question left behind. markChoice goes by which select nodes are
    // active, so one left on would get a mark for the new question too.
    for (const Ref<Node>& mark :
         {false_go, true_go, selectA_go, selectB_go, optionA_spr->node(), optionB_spr->node()})
        mark->setActive(false);
    // An id without a row in the table means that there is no question to show: title bar and
    // answers are hidden and a tip takes their place.
    const Ref<question_databaseDB> row = JsonDB::question_databaseDBDict.get(info->nQuestionId);
    for (const Ref<Node>& part : {titleBg_spr->node(), a_go, b_go})
        part->setActive(row != nullptr);
    tip_lbl->setText(row ? "" : Global::GetTip("I_B_D_11485"));
    title_lbl->setText(row ? Global::GetTip("Q_M_D_T_D_11662", info->nQuestionIndex) : "");
    content_lbl->setText(row ? row->_question_des : "");
    if (!row)
        return;
    optionA_lbl->setText("A." + row->_result_A);
    optionB_lbl->setText("B." + row->_result_B);
    leftnum_lbl->setText(Global::GetTip(
        "Q_M_D_T_D_11663", ColorFormatHelper::GetPanelColorStr(PanelColor::green_dark_23),
        info->nSurplusQuestion));
    // True for the first real question of this panel alone: exchange reads the flag and clears it
    // in one step. A call without a row returns earlier and so doesn't use the banner up.
    if (std::exchange(showBegin, false)) {
        playBanner(begin_go);
        banner.after(secondsOfBanner, [this] { begin_go->setActive(false); });
    }
    AutoRemainTile(info->nCountDown);
}

// Counts the time for the answer down, right behind the number of questions that are left.
void QuanMinDaTiData::AutoRemainTile(int32_t seconds)
{
    timeLeft.stop();
    // A negative time starts no countdown; the old one has been stopped above in any case.
    if (seconds < 0)
        return;
    timeLeft.start(seconds, [this](int32_t left) {
        leftTime_lbl->setText(Global::GetTip("Q_M_D_T_D_11664", left));
        Vec3 place = leftTime_lbl->node()->localPosition();
        // The number of questions changes the width of the label before it, so the place is worked
        // out at each tick. With that label at x 10 and 120 wide, the time stands at x 130.
        place.x = leftnum_lbl->node()->localPosition().x + float(leftnum_lbl->width());
        leftTime_lbl->node()->setLocalPosition(place);
    });
}

void QuanMinDaTiData::HandleTalk8(const Ref<dischoose>& info)
{
    // Both nodes are set each time, so going from ring A to B turns A off. Any value but 1 and 2
    // turns both off and sends "N".
    selectA_go->setActive(info->nChoose == 1);
    selectB_go->setActive(info->nChoose == 2);
    MsgDispatch::SendMsg(LocalMsgType::SHOW_DATI_QUAN, Text(info->nChoose == 1   ? "A"
                                                            : info->nChoose == 2 ? "B"
                                                                                 : "N"));
}

void QuanMinDaTiData::HandleTalk2(const Ref<DisResult>& info)
{
    enum { Right = 1, Wrong };
    // Other results are ignored, with neither a mark nor a banner.
    if (info->nChooseResult != Right && info->nChooseResult != Wrong)
        return;
    markChoice(info->nChooseResult == Right ? rightMark : wrongMark);
    playBanner(info->nChooseResult == Right ? true_go : false_go);
}

// Marks the wrong answer. The server sends this if the player has answered wrongly or not at all.
void QuanMinDaTiData::HandleTalk3(const Ref<DisRight>& info)
{
    enum { A = 1, B };
    // With two answers the wrong one is the opposite of the right one: if B is right, A is lit.
    // This also gives a player who chose nothing a side for markChoice to mark.
    if (info->nRightAnswer == B)
        selectA_go->setActive(true);
    else if (info->nRightAnswer == A)
        selectB_go->setActive(true);
    markChoice(wrongMark);
}

void QuanMinDaTiData::markChoice(const char* sprite)
{
    // Pairs each select node with its mark and puts the sprite on those that are lit. If neither
    // is lit, nothing changes.
    for (const auto& [choice, mark] :
         {std::pair(selectA_go, optionA_spr), {selectB_go, optionB_spr}})
        if (choice->active()) {
            mark->setSpriteName(sprite);
            mark->node()->setActive(true);
        }
}

void QuanMinDaTiData::UpdateGift(const Ref<GiftInfo>& info)
{
    giftInfo = info;
    // The message may come without a count, which then stands for 0 right answers. The count
    // replaces the one from UpdateRightNum.
    giftRightNumber = info->nAlreadyRight ? info->nAlreadyRight->nRight : 0;
    RefreshReward();
}

void QuanMinDaTiData::UpdateRightNum(const Ref<RightNum>& info)
{
    // Stored even before the gifts are known; RefreshReward then returns early.
    giftRightNumber = info->nRight;
    RefreshReward();
}

void QuanMinDaTiData::RefreshReward()
{
    constexpr int32_t received = 1, green = 6, yellow = 7;
    if (!giftInfo)
        return;
    // Builds the text in three colours: with 3 right answers and 5 needed, the tip, then "3" in
    // colour 6, then "/5" in colour 7.
    const auto progress = [this](int32_t needed) {
        return ColorFormatHelper::NewChangeSingleColor(Global::GetTip("Q_M_D_T_D_11665"), yellow) +
               ColorFormatHelper::NewChangeSingleColor(std::to_string(giftRightNumber), green) +
               ColorFormatHelper::NewChangeSingleColor("/" + std::to_string(needed), yellow);
    };
    rewardNumFirst_lbl->setText(progress(giftInfo->nNeedRightOfKing));
    rewardNumSecond_lbl->setText(progress(giftInfo->nNeedRightOfGod));
    rewardNameFirst_lbl->setText(itemName(giftInfo->nKingItem));
    rewardNameSecond_lbl->setText(itemName(giftInfo->nGodItem));
    showItem(itemTransFirst_tf, giftInfo->nKingItem);
    showItem(itemTransSecond_tf, giftInfo->nGodItem);
    alreadyGetFirst_go->setActive(giftInfo->nStateOfKing == received);
    alreadyGetSecond_go->setActive(giftInfo->nStateOfGod == received);
}

void QuanMinDaTiData::HandleTalk6(const Ref<AwardInfo>& info)
{
    // True marks the quiz as held on the map, which the settlement panel gets as
    // clickLeaveNeedSendMsg.
    QuizEnd::show(*info, true);
}

void QuanMinDaTiData::ClickBtnGoA()
{
    follow(&answer_configDB::_client_event_a_pos);
}

void QuanMinDaTiData::ClickBtnGoB()
{
    follow(&answer_configDB::_client_event_b_pos);
}

void QuanMinDaTiData::SwitchRightDown(bool isSwitched)
{
    // The gifts in the corner give way while the lower right part is switched, and come back
    // afterwards.
    rightTopAnchor->setActive(!isSwitched);
}
