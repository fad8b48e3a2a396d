#pragma once

#include "bosses/field_boss.h"
#include "core/time/slots.h"
#include "engine/names.h"

namespace ServerInfoProto {
struct LeftBossInfo;
}
namespace engine {
class Label;
}
struct handbook_seedeDB;

// A row of the list beside a boss map: a boss of this server, a boss whom several servers share, or
// the ordinary monsters of one kind.
class BossLeftPanelItemData : public Component {
public:
    void SetInfo(const Ref<FieldBoss>& boss);
    void SetCrossServerBossInfo(const Ref<ServerInfoProto::LeftBossInfo>& boss,
                                int32_t secondsToReturn);
    void SetStaticInfo(const Ref<handbook_seedeDB>& monsters, const List<Text>& spots);

    void leadThere() const;
    void ClickLabel();
    void OnClickResurgenceBtn();  // offers to bring a fallen boss back

    const Ref<FieldBoss>& boss() const { return mInfo; }  // a boss of this server, or none
    // The name of a boss whom several servers share; empty in other rows.
    const Text& crossServerBoss() const { return mCrossServerBoss; }

    Callback<> clicked;
    Ref<Label> name_lbl, level_lbl, fresh_lbl, needEnergy_lbl;
    Ref<Node> resurgence_go;

private:
    void describe(const Text& name, int32_t level, const List<Text>& links);
    void showThere();
    void offerRevival(bool isOffered);
    void countDown(int32_t secondsToReturn);

    Ref<FieldBoss> mInfo;
    Text mCrossServerBoss;
    List<Text> links;  // one to each place where the boss or the monsters may be
    CountdownSlot countdown{this};
};
