#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "settings/functions/function_id.h"

class Menu;
struct system_openDB;

// Whether the player has the function; 0 stands for none, and is open. If the server says that it
// is open, its version isn't checked. So a button that must also be missing where the server's
// version lacks the function asks CheckSystemOpen too. OpenPanel asks both.
bool isFunctionOpen(int32_t function);

// Every feature has a function id. This class tells whether a function is open, and opens it.
class SystemOpenUtil {
public:
    static bool CheckUIDOpen(const Text& uid);  // "" and "0" stand for no function, and are open
    static bool CheckSystemOpen(int32_t uid);   // whether the server's version has the function
    static bool CheckSpecialForceOpenID(int32_t key);
    static bool CheckOpenEffect(int32_t uid);     // whether its icon glows as a new one
    static int32_t GetUIDOPenLevel(int32_t uid);  // 0 for an unknown function
    static Text GetUIDErrorText(int32_t uid);     // tells the player why it is closed
    static Ref<system_openDB> GetSystemOpenDef(const Text& uid);
    static bool IsThirdPartSkipAddrPanelID(int32_t uid);  // whether the id stands for a web page
    static bool CheckBigNewEventCanOpen();                // whether the current map allows it
    // One team function is for players with a team, the other for those without. If `uid` is the
    // wrong one, this opens the other and returns false.
    static bool CheckOpenTeam(int32_t uid, const Value& param = {}, bool skipzhiyin = false,
                              const Callback<Value>& closeCallack = {});

    // open_function.cpp: opens a function. If it is closed, or has no panel in this client, the
    // player is told. `skipzhiyin` skips the function's guide.
    static void OpenPanel(int32_t uid, const Value& param = {}, bool skipzhiyin = false,
                          const Callback<Value>& closeCallack = {}, int32_t model_z = 0);
    // Opens the first tab of a menu file that is open to the player.
    static void OpenSystem(const Text& jsonName, int32_t uid, const Value& param = {},
                           bool skipzhiyin = false, const Callback<Value>& closeCallBack = {});
    static void OpenHotluaPanel(int32_t uid, const Value& param);  // opens a panel of the scripts
    static void SetUIEffectNode(int32_t uid);   // shows its effect; the last one ends
    static void ClosePanel(int32_t uid);        // 0 closes all panels
    static void HotluaClosePanel(int32_t uid);  // for scripts: gets the ids that are unknown here

    // enter_activity.cpp: enters an activity, or from the id 1001 on a function. For some of them
    // `param` is the link to their NPC.
    static void EnterActivity(int32_t uid, const Value& param = {});
    static bool CheckActivityOpen(int32_t uid);  // if it is closed, the player is told why
    static Text GetNPCPos(int32_t key);          // the link in a row of ActivitywindowDB
    static Routine ChnageMapLineDoneGoToNPC(Text NPC);
    // For scripts. The first gets an activity that is unknown here, the second one that was
    // refused.
    static void EnterHotluaActivity(int32_t uid, const Value& param);
    static void EnterHotluaActivityError(int32_t uid, const Value& param);

    // Where a function is in the tabbed windows: the menu file, and the tab in it.
    static Text GetBqWindowPanelName(int32_t uid);
    static Text GetBqWindowPanelId(int32_t uid);
    static void ClearBqWindowPanelNameDic();
    static void SetSpecialBqWindowPanelNameDic(const Text& key, const List<int32_t>& ids);
    static void SetBqWindowPanelNameDic(const Text& key, const Ref<Menu>& menu);

    static inline Map<int32_t, Text> bqWindowPanelNameDic;
    static inline int32_t enterOpenUIID = 0;  // opens when the player has left a dungeon
};
