/*
 * Lets a player choose up to which phase and quality equipment and pets are destroyed. Opening the
 * panel fills three drop-downs from a config entry and asks the server for the rules in force. The
 * answer and the player's own choices go through the same choose methods, which hold the values
 * and show them. Nothing is sent before ConfirmClick, which depends on isKnown and on the state of
 * asking.
 */
#include "guild/depot/union_depot_setting.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "guild/hall/union_system_logic.h"
#include "messages/guildpack.h"
#include "ui/color_format_helper.h"
#include "ui/kit/drop_down.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::UnionSystemLogic;
using Setting = UnionDepotSettingPanelData;

// Sent and received as nType, so the numbers have to agree with the server's.
enum ItemKind : int32_t { OfCharacters = 1, OfPets };

// Listens and fills the lists before it asks, so that the answer finds both in place.
void Setting::onCreate()
{
    listen(UnionSystemLogic::UPDATE_DEPOT_SETTING_DATA, &Setting::UpdateDepotSettingData);
    ReadAutoDestroyConfig();
    asking.ask();
    Global::SendLuaMsg("guild", 115, nullptr);
}

// Returns the choices for a range "low;high", the highest first. The last one, 0, is to destroy
// nothing.
static List<int32_t> choices(const Text& range)
{
    constexpr int32_t none = 0;
    const List<Text> ends = TableText::entries(range, ';');
    const List<int32_t> values;
    // "2;4" gives 4, 3, 2 and then 0. A low end of 0 is raised to 1, so "0;2" gives 2, 1, 0
    // without a second 0. With fewer than two ends, or a high end below the low one, 0 is the
    // single choice.
    if (ends.size() >= 2)
        for (int32_t value = StringExpand::BQToInt(ends[1]),
                     low = std::max(StringExpand::BQToInt(ends[0]), none + 1);
             value >= low; --value)
            values.add(value);
    values.add(none);
    return values;
}

// Words for an entry of the open list. Once chosen, the phase gets its text from choosePhase,
// which uses another tip for 0.
static Text phaseWords(int32_t phase)
{
    return ColorFormatHelper::GetDefaultColorHex() +
           (phase == 0 ? Global::GetTip("F_Z_S_P_3")
                       : std::to_string(phase) + Global::GetTip("U_D_S_P_D_11742"));
}

static Text qualityWords(int32_t quality)
{
    return ColorFormatHelper::GetDefaultColorHex() +
           (quality == 0 ? Global::GetTip("F_Z_S_P_3")
                         : ColorFormatHelper::GetHexColorByQuality(quality) +
                               ColorFormatHelper::GetColorNameByQuality(quality) +
                               Global::GetTip("U_D_S_I_D_11740"));
}

static Text chosenQuality(int32_t quality)
{
    return quality == 0 ? Global::GetTip("A_B_P_L_10567")
                        : ColorFormatHelper::GetColorNameByQuality(quality) +
                              Global::GetTip("U_D_S_P_D_11743");
}

void Setting::ReadAutoDestroyConfig()
{
    const List<Text> ranges =
        TableText::entries(Global::GetGlobalConfig("GUILD_DEPOT_DESTROY_SETTING"));
    // The ranges stand in a fixed order: phase of equipment, quality of equipment, quality of
    // pets. The test keeps a shorter config from being read past its end.
    const auto range = [&](int32_t index) { return index < ranges.size() ? ranges[index] : ""; };
    rolePhase->offer(choices(range(0)), phaseWords, {this, &Setting::choosePhase});
    roleQuality->offer(choices(range(1)), qualityWords, {this, &Setting::chooseRoleQuality});
    petQuality->offer(choices(range(2)), qualityWords, {this, &Setting::choosePetQuality});
}

void Setting::UpdateDepotSettingData(const Ref<guildpack::S_C_Depot_Auto_Destroy_Set_Res>& settings)
{
    asking.answered();
    isKnown = true;
    // A kind that the answer doesn't mention keeps its value, and other types are passed over.
    for (const Ref<guildpack::ItemSet>& rule : settings->setList)
        if (rule->nType == OfPets)
            choosePetQuality(rule->nQuality);
        else if (rule->nType == OfCharacters) {
            choosePhase(rule->nStage);
            chooseRoleQuality(rule->nQuality);
        }
}

void Setting::choosePhase(int32_t phase)
{
    isKnown = true;
    currentRolePhase = phase;
    rolePhase->show(phase == 0 ? Global::GetTip("E_S_D_11310")
                               : std::to_string(phase) + Global::GetTip("U_D_S_P_D_11742"));
}

void Setting::chooseRoleQuality(int32_t quality)
{
    isKnown = true;
    currentRoleQuality = quality;
    roleQuality->show(chosenQuality(quality));
}

void Setting::choosePetQuality(int32_t quality)
{
    isKnown = true;
    currentPetQuality = quality;
    petQuality->show(chosenQuality(quality));
}

// The present rules aren't overwritten before the server has told them. If there are none yet, the
// server may not answer. Then the player's own choice is enough.
void Setting::ConfirmClick()
{
    if (!isKnown && !asking.isAwaited())
        return;
    if (!asking.ask())  // tells the player to wait if an answer is still to come
        return;
    // Both rules go out together, so a change for pets also sends the values held for equipment. A
    // 0 is sent like any other choice.
    const auto equipment = make<guildpack::ItemSet>(), pets = make<guildpack::ItemSet>();
    equipment->nType = OfCharacters;
    equipment->nStage = currentRolePhase;
    equipment->nQuality = currentRoleQuality;
    pets->nType = OfPets;
    pets->nQuality = currentPetQuality;
    const auto request = make<guildpack::C_S_Depot_Auto_Destroy_Set_Req>();
    request->info.add(equipment);
    request->info.add(pets);
    Global::SendLuaMsg("guild", 116, request);
    Close();
}

void Setting::Close()
{
    UIManager::Close("uniondepotsettingpanel");
}
