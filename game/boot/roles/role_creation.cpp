/*
 * Passes the life of the character panel and the clicks on it to its logic as events, and keeps
 * almost no rules of its own. The logic gets the panel with "mCharacter_Awake" and from then on
 * reads and changes its widgets directly.
 */
#include "boot/roles/role_creation.h"

#include "core/custom_behavior.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/widget.h"

static void tell(EventId event, const Value& param = {})
{
    MsgDispatch::SendMsg(event, param, true);
}

void mCharacterData::onCreate()
{
    // The logic has to exist before "mCharacter_Awake" goes out, or nobody would take the panel.
    typeObj = HotInterface::InitObject("LogicLibrary.mCharacterLogic");
    tell("mCharacter_Awake", Ref(this));
    Global::LoadEffect(effectName, SelectPre->find("centerSprite")->component<Sprite>());
    Global::ComputeAndSetUIScale(proEffect_tf, false, 1280, 720);
    Global::ComputeAndSetUIScale(progress_tf, false, 1280, 720);
}

void mCharacterData::onStart()
{
    tell("mCharacter_Start");
}

void mCharacterData::onFrame()
{
    tell("mCharacter_Update");
}

void mCharacterData::onDestroy()
{
    tell(LocalMsgType::DESTROY_MODE_UI);
    tell("mCharacter_OnDestroy");
}

void mCharacterData::CreatJob(const Ref<Node>& button)
{
    tell("mCharacter_CreatJob", StringExpand::BQToInt(button->parent()->name()));
}

void mCharacterData::Man_Click()
{
    // The picture serves as the state: showSexButtons sets "img_cjnv2" while the woman is chosen,
    // so a click on the man when he is already chosen does nothing.
    if (_womanJob->spriteName() == "img_cjnv2")
        tell("mCharacter_Sex", 200);
}

void mCharacterData::Woman_Click()
{
    if (_womanJob->spriteName() == "img_cjnv1")
        tell("mCharacter_Sex", 201);
}

void mCharacterData::Name_Input()
{
    tell("mCharacter_Name_Input");
}

void mCharacterData::RandomName_Click()
{
    tell("mCharacter_RandomName_Click");
}

void mCharacterData::CreatRole_Click()
{
    tell("mCharacter_CreatRole_Click");
}

void mCharacterData::Back_Click()
{
    tell("mCharacter_Back_Click");
}

void mCharacterData::OnBgDragStart() {}

void mCharacterData::OnBgDragEnd() {}
