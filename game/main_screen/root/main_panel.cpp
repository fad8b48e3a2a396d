/*
 * Builds the main screen from templates under anchor nodes and hands the parts to the objects that
 * work with them, chiefly gamePanelController and Global::uiMsgReceive. onCreate publishes the
 * instance, places the anchors and then runs the build methods one after another. These go through
 * buildPart, which gives null for a missing template, and many pass the result to putInGroups,
 * which enters it in the groups that are shown and hidden together. Global::uiMsgReceive and both
 * controllers must be set before the parts are built.
 */
#include "main_screen/root/main_panel.h"

#include "core/global.h"
#include "engine/base/guard.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/notify/little_chat.h"
#include "main_screen/root/controller_show_ui_fun.h"
#include "main_screen/root/game_panel_controller.h"
#include "social/chat/chat_message.h"
#include "ui/panels/bq_anchor.h"
#include "world/scene/display_ground.h"

Ref<MainPanel> MainPanel::instance;

static Ref<Node> buildPart(const Ref<Node>& anchor, const Ref<Node>& blueprint)
{
    return blueprint ? instantiate(blueprint, anchor) : nullptr;
}

Ref<MainPanel> MainPanel::_instance()
{
    // The return relies on add running onCreate at once, because that is where instance is set.
    if (!instance)
        Node::create("MainPanel")->add<MainPanel>();
    return instance;
}

bool MainPanel::hasPcLayout()
{
    // Only the exact text "1" chooses this layout. Chat and buttons then come from their PC
    // templates and hang under the centre instead of an edge.
    return Global::GetGlobalConfig("SceneUIType") == "1";
}

void MainPanel::onCreate()
{
    // Set before anything is built, so that a part which calls _instance() meanwhile gets this
    // panel and doesn't create a bare one.
    instance = this;
    // This reaches only the anchors that are in the panel already, since the parts are built
    // further down.
    for (const Ref<BQAnchor>& anchor : node()->allBelow<BQAnchor>(true))
        anchor->InitPosition({});
    if (pcTypeUI)
        pcTypeUI->setActive(hasPcLayout());

    for (const auto build :
         {&MainPanel::buildTopLeft, &MainPanel::buildTopBar, &MainPanel::buildLittleMap,
          &MainPanel::buildJoystick, &MainPanel::buildBottomStrips, &MainPanel::buildLittleChat,
          &MainPanel::buildBottomRightTips, &MainPanel::buildButtons, &MainPanel::buildFightNews,
          &MainPanel::buildNpcTalk})
        guard("MainPanel", [&] { (this->*build)(); });  // one that fails doesn't stop the others
}

void MainPanel::buildTopLeft()
{
    if (const Ref<Node> corner = buildPart(topLeftPanel, leftTopControllerBlueprint)) {
        // The task list is built into the corner before it is looked up below it. As a child of
        // the corner it is also hidden and shown with it, without a slot of its own.
        buildPart(corner, miniTaskBlueprint);
        Global::uiMsgReceive->_MiniTaskController = corner->below<MiniTaskControllerData>(true);
        if (const Ref<DisplayGround> ground = Global::uiMsgReceive->_DisplayGround)
            ground->_LeftTopController = corner->component<LeftTopControllerData>();
        putInGroups(Slot::TopLeft, corner);
    }
    putInGroups(Slot::ActivityTip, buildPart(topLeftPanel, activityTipBlueprint));
    putInGroups(Slot::TeamTip, buildPart(topLeftPanel, miniTeamTipBlueprint));
}

void MainPanel::buildTopBar()
{
    if (const Ref<Node> bar = buildPart(topPanel, topAnchorBlueprint)) {
        gamePanelController->mTopTips = bar->below<TopTips>(true);
        // The name has to match the node in the template letter by letter, so it can be changed
        // only together with the template.
        gamePanelController->BOSSPK = bar->find("BOOSSPK");
    }
}

void MainPanel::buildLittleMap()
{
    if (const Ref<Node> map = buildPart(topRightPanel, littleMapBlueprint)) {
        Global::uiMsgReceive->littleMap = map->component<LittleMapData>();
        // Only this child joins the groups, so hiding a group leaves the rest of the little map as
        // it is.
        putInGroups(Slot::LittleMap, map->find("SlideOut"));
    }
    putInGroups(Slot::OnlineReward, buildPart(topRightPanel, onlineRewardBlueprint));
}

void MainPanel::buildJoystick()
{
    // An empty setting counts like "0" and gets a joystick. A setting of "2" would get neither the
    // joystick nor the PC layout, which needs "1".
    if (const Text layout = Global::GetGlobalConfig("SceneUIType"); layout != "" && layout != "0")
        return;
    if (const Ref<Node> joystick = buildPart(bottomLeftPanel, joystickOffsetBlueprint)) {
        gamePanelController->Joystick = joystick->below<UIJoystick>(true);
        putInGroups(Slot::Joystick, joystick);
    }
}

void MainPanel::buildBottomStrips()
{
    if (const Ref<Node> strip = buildPart(bottomPanel, plantLoadingBlueprint))
        Global::uiMsgReceive->mPlantLoad = strip->component<ToolsPlantLoader>();
    buildPart(bottomPanel, expControllerBlueprint);
    buildPart(bottomPanel, autoActTipBlueprint);
}

void MainPanel::buildLittleChat()
{
    const Ref<Node> box = hasPcLayout() ? buildPart(centerPanel, littleChatPCBlueprint)
                                        : buildPart(bottomPanel, littleChatBlueprint);
    if (!box)
        return;
    UIMsgReceive& ui = *Global::uiMsgReceive;
    ui.littleChatPanel = box;
    ui.mainPanelIconNotify = box->below<MainPanelIconNotify>(true);
    putInGroups(Slot::Chat, box);

    ChatMessage& chat = *ui._ChatMessage;
    const LittleChatPanelData& lines = *box->below<LittleChatPanelData>(true);
    chat.ChatTextList.addAll(box->allBelow<ChatMessageChatText>(true));
    chat.ChatButton = lines.ChatButton;
    // Read now, while the button still stands at the height the template gave it.
    chat.OriginY = lines.ChatButton->localPosition().y;
    chat.MessPanel = lines.messPanel;
    chat.mMessTable = lines.messTable;
}

void MainPanel::buildBottomRightTips()
{
    buildPart(bottomRightPanel, dressEquipTipBlueprint);
    buildPart(bottomRightPanel, spiritPetTipBlueprint);
    if (const Ref<Node> panel = buildPart(bottomRightPanel, expPanelBlueprint))
        gamePanelController->expPanel = panel;
    buildPart(bottomRightPanel, fpsBlueprint);
    buildPart(bottomRightPanel, bossNoticeBlueprint);
}

void MainPanel::buildButtons()
{
    const Ref<Node> area = hasPcLayout() ? buildPart(centerPanel, downControllerPCBlueprint)
                                         : buildPart(bottomRightPanel, downControllerBlueprint);
    if (!area)
        return;
    // The PC template has one more level, so the same button area is "Anchor/Buttons" there and
    // "Buttons" in the other layout.
    const Text anchor = hasPcLayout() ? "Anchor/" : "";
    // The whole area belongs to the first group only, because its slot comes after the joystick's.
    // The second group gets just the two inner parts below, so the rest of the area stays when
    // that group is hidden.
    putInGroups(Slot::BottomRight, area);
    putInGroups(Slot::Buttons, area->find(anchor + "Buttons"));
    putInGroups(Slot::BecomeStrong,
                area->find(anchor + "RightDownPanel/rightDown_grid/BecomeStrongButton"));
}

void MainPanel::buildNpcTalk()
{
    buildPart(centerPanel, npcTalkBlueprint);
}

void MainPanel::buildFightNews()
{
    buildPart(centerPanel, buffWordsBlueprint);
    buildPart(centerPanel, continuousKillBlueprint);
    buildPart(topRightPanel, counterAttackBlueprint);
    buildPart(topPanel, arenaFightBlueprint);
}

void MainPanel::putInGroups(Slot slot, const Ref<Node>& part)
{
    // A missing template or a child that isn't found ends here, so callers needn't test for it.
    if (!part)
        return;
    // The slot's number is its index in both groups, so the order of the enum decides who belongs
    // where. LittleMap to TeamTip, 0 to 6, go into both; Joystick, BottomRight and OnlineReward, 7
    // to 9, only into the first.
    controllerShowUIFun->put(0, int(slot), part);
    if (slot < Slot::Joystick)
        controllerShowUIFun->put(1, int(slot), part);
}
