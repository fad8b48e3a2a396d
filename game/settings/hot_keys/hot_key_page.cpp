/*
 * Lets the player give actions new keys, and shows the keys in the rows. The view half passes
 * clicks and pressed keys through callbacks to the logic half, which bind connects. SelectObj
 * makes a row wait for a key; LogicOnKey then checks the key, puts it in the settings and in the
 * hotKeyParam that VMHotkey holds, and updates the label. A row's name ties these together, as it
 * is both the action's name in that object and the name of its setting. The game's keys stay off
 * until the row is released.
 */
#include "settings/hot_keys/hot_key_page.h"

#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/animation/tween.h"
#include "engine/platform/device.h"
#include "main_screen/hot_keys/vm_hotkey.h"
#include "settings/hot_keys/hot_key_param.h"

using LogicLibrary::Setting3DHotKeyLogic;

namespace {

// The keys that aren't shown by their name, apart from the digits and the space bar.
// clang-format off
constexpr struct {
    const char* text;
    // A row with one key has it as its own twin, so the search can compare both fields. A pair
    // shares only its text: the two codes still count as different keys.
    Key key, twin = key;
} keyTexts[] = {
    {"Shift", Key::LeftShift,   Key::RightShift},
    {"Ctrl",  Key::LeftControl, Key::RightControl},
    {"Alt",   Key::LeftAlt,     Key::RightAlt},
    {"Enter", Key::Return,      Key::KeypadEnter},
    {"+",     Key::Plus,        Key::KeypadPlus},
    {"-",     Key::Minus,       Key::KeypadMinus},
    {"*",     Key::Asterisk,    Key::KeypadMultiply},
    {"/",     Key::Slash,       Key::KeypadDivide},
    {"=",     Key::Equals,      Key::KeypadEquals},
    {".",     Key::Period,      Key::KeypadPeriod},
    {"Caps\nLock", Key::CapsLock}, {"Scroll\nLock", Key::ScrollLock},
    {"Back", Key::Backspace},      {"Esc", Key::Escape},
    {"↑", Key::UpArrow},   {"↓", Key::DownArrow},  {"←", Key::LeftArrow},   {"→", Key::RightArrow},
    {"(", Key::LeftParen}, {")", Key::RightParen}, {"[", Key::LeftBracket}, {"]", Key::RightBracket},
    {"<", Key::Less},      {">", Key::Greater},    {"~", Key::BackQuote},   {"!", Key::Exclaim},
    {"$", Key::Dollar},    {"&", Key::Ampersand},  {",", Key::Comma},       {":", Key::Colon},
    {";", Key::Semicolon}, {"?", Key::Question},   {"@", Key::At},          {"^", Key::Caret},
    {"_", Key::Underscore},
};
// clang-format on

hotKeyParam& bindings()
{
    // The page edits the object that VMHotkey holds, not a copy, and makes it if there is none
    // yet.
    if (!VMHotkey::mHotKey)
        VMHotkey::mHotKey = make<hotKeyParam>();
    return *VMHotkey::mHotKey;
}

}

void Setting3DHotKeyData::onCreate()
{
    // The constructor of the logic passes the same second name to ViewLogic, so change both
    // together.
    pairWith("Setting3DHotKeyLogic", "Setting3DHotKey_Awake");
}

void Setting3DHotKeyData::onFrame()
{
    // Only the first key in the list counts; others in the same frame are dropped.
    if (const List<Key> keys = Input::keysDown(); !keys.empty() && keys.front() != Key::None)
        LogicOnKey(int32_t(keys.front()));
}

void Setting3DHotKeyData::OnRowClick(const Ref<Node>& row)
{
    LogicOnSelect(row);
}

void Setting3DHotKeyData::OnCancelClick()
{
    LogicOnSelect(nullptr);
}

Setting3DHotKeyLogic::Setting3DHotKeyLogic() : ViewLogic("Setting3DHotKey_Awake") {}

void Setting3DHotKeyLogic::bind()
{
    Data->LogicStart = {this, &Setting3DHotKeyLogic::ChangeAllLabelText};
    Data->LogicOnSelect = {this, &Setting3DHotKeyLogic::SelectObj};
    Data->LogicOnKey = {this, &Setting3DHotKeyLogic::LogicOnKey};
    Data->LogicOnReset = {this, &Setting3DHotKeyLogic::LogicOnReset};
    Data->LogicOnDestroy = {this, &Setting3DHotKeyLogic::LogicOnDestroy};
}

void Setting3DHotKeyLogic::ChangeAllLabelText()
{
    for (const Ref<Node>& row : Data->SceneNodes)
        ChangeLabelText(row, string2code(row->name(), 0));
}

void Setting3DHotKeyLogic::SelectObj(const Ref<Node>& row)
{
    CurSetObj = row;
    Data->awaitsKey = bool(row);
    const Ref<Node> frame = Data->SelectSprite->node();
    if (row) {
        // The position is relative to the row, so the parent is set first.
        frame->setParent(row);
        frame->setLocalPosition({185, -1, 0});
    }
    frame->setActive(Data->awaitsKey);
    Data->inPutObj->setActive(Data->awaitsKey);
    MsgDispatch::SendMsg(LocalMsgType::HOTKEYSTATE, !Data->awaitsKey, true);
}

void Setting3DHotKeyLogic::LogicOnKey(int32_t code)
{
    // F11 and Escape are ignored, and the row goes on waiting for another key.
    if (!CurSetObj || hotKeyParam::isFixed(Key(code)))
        return;
    const Text action = CurSetObj->name();
    // This comes before hasSameCode, which looks at the chosen row too and would report its own
    // key as taken. The row stays chosen, so the player can press another key.
    if (code == string2code(action, 0))
        return Global::Alert(alert, false);
    const bool isTaken = hasSameCode(code);
    if (!isTaken) {
        Settings::set(action, code);
        ChangeLabelText(CurSetObj, string2code(action, code));
    }
    // From here on further keys are ignored, although awaitsKey stays true until the routine calls
    // SelectObj.
    CurSetObj = nullptr;
    Data->startRoutine(WaitClearObj(isTaken ? fail : success));
}

void Setting3DHotKeyLogic::LogicOnReset()
{
    // The stored keys must go first: the new hotKeyParam reads the settings as it is made, and
    // would load them again.
    for (const Ref<Node>& row : Data->SceneNodes)
        Settings::remove(row->name());
    VMHotkey::mHotKey = make<hotKeyParam>();
    ChangeAllLabelText();
}

void Setting3DHotKeyLogic::LogicOnDestroy()
{
    // If the page goes while a row waits, the game's keys must be turned on here. The flag is
    // static, so it would also outlive the page.
    if (std::exchange(Setting3DHotKeyData::awaitsKey, false))
        MsgDispatch::SendMsg(LocalMsgType::HOTKEYSTATE, true, true);
}

int32_t Setting3DHotKeyLogic::string2code(const Text& name, int32_t newcode)
{
    // The pointer leads into the shared object, so a write changes the binding itself. Storing the
    // setting is left to LogicOnKey.
    int32_t* const code = bindings().changeable(name);
    if (!code) {
        LoggerHelper::Error(name);
        return 0;
    }
    if (newcode != 0)
        *code = newcode;
    return *code;
}

bool Setting3DHotKeyLogic::hasSameCode(int32_t newcode)
{
    return std::ranges::any_of(Data->SceneNodes.view(), [&](const Ref<Node>& row) {
        return string2code(row->name(), 0) == newcode;
    });
}

Text Setting3DHotKeyLogic::GetEnumName(int32_t code)
{
    // Relies on the ten digits having consecutive codes: Alpha0 + 7 and Keypad0 + 7 both give 7.
    for (const Key zero : {Key::Alpha0, Key::Keypad0})
        if (code >= int32_t(zero) && code <= int32_t(zero) + 9)
            return std::to_string(code - int32_t(zero));
    const auto key = Key(code);
    if (key == Key::Space)
        return Global::GetTip("S_DH_K_D_11438");
    for (const auto& row : keyTexts)
        if (key == row.key || key == row.twin)
            return row.text;
    return Text(keyName(key));
}

void Setting3DHotKeyLogic::ChangeLabelText(const Ref<Node>& row, int32_t code)
{
    constexpr size_t crowded = 8;
    const Ref<Label> label = Global::GetComponentInChild<Label>(row, "hotkey");
    label->setText(GetEnumName(code));
    // Caps and Lock with their line break make 9 characters, so they are set closer by 2. Shift
    // has 5 and keeps the normal spacing.
    label->setSpacingX(label->text().size() >= crowded ? -2 : 0);
}

// The game's keys stay off for another frame. In this one the new key is still down, and the game
// would act on it.
Routine Setting3DHotKeyLogic::WaitClearObj(Text result)
{
    co_await nextFrame();
    SelectObj(nullptr);
    PlayResultAnim(result);
}

void Setting3DHotKeyLogic::PlayResultAnim(const Text& result)
{
    const Ref<Node> message = Data->resultObj;
    Data->resultLabel->setText(result);
    // Stops the move of an earlier result, which would otherwise pull at the same node as the new
    // one.
    Tweens::kill(message);
    // A finished move leaves the node at its end, so each message is put back to the starting
    // height.
    TransformUtil::SetY(message, 25);
    message->setActive(true);
    Tweens::moveLocal(message, {74, 138, 0}, 0.5f)->onComplete([message] {
        message->setActive(false);
    });
}
