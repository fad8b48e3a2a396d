#pragma once

#include "sandbox/server/server_part.h"

namespace Shenqi {
struct C_S_AfreshForge_Req;
struct C_S_ClickStrong;
struct C_S_InscriptionUpLevel;
struct C_S_LoadInscription;
struct C_S_OneKeyComposeInscription;
struct InscriptionStruct;
struct StrongStruct;
struct UnloadInscription;
}
struct FusionSystemDB;
struct GodEquipStrongDB;

namespace sandbox {

// How far a role's god soldiers have been strengthened, by the place where each is worn, and the
// inscriptions in their slots. Both belong to the place, so they stay when another god soldier is
// worn there.
struct GodSoldiers {
    std::map<int32_t, int32_t> strength;
    std::map<int32_t, std::map<int32_t, int32_t>> inscriptions;
};

// Makes, raises and recasts artifacts, and strengthens the god soldiers that are worn.
class ArtifactServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void tellWorn(Session& session);  // tells what strengthening and inscriptions give

    static std::map<int32_t, int32_t> marksOf(const Role& role);  // red points, by page

private:
    enum Operation { Made = 1, Raised, Recast };

    void showLog(Session& session);
    void build(Session& session);
    void raise(Session& session, const Text& position);
    void recast(Session& session, const Shenqi::C_S_AfreshForge_Req& wish);
    void strengthen(Session& session, const Shenqi::C_S_ClickStrong& wish);
    void inscribe(Session& session, const Shenqi::C_S_LoadInscription& wish);
    void takeOff(Session& session, const Shenqi::UnloadInscription& wish);
    void fuse(Session& session, const Shenqi::C_S_OneKeyComposeInscription& wish);
    void raiseInscription(Session& session, const Shenqi::C_S_InscriptionUpLevel& wish);

    void tellNew(Session& session, int32_t position, Operation operation);
    void tellInscriptions(Session& session, int32_t place);
    void tellPower(Session& session);
    int32_t* openSlot(Session& session, int32_t place, int32_t slot);

    static int64_t strengthPower(const Role& role, int32_t place);
    static int32_t inscriptionIn(const Role& role, int32_t place, int32_t slot);  // 0 for none
    static std::vector<int32_t> wornPlaces(const Role& role);
    static Ref<GodEquipStrongDB> strengthRow(int32_t place, int32_t level);
    static Ref<FusionSystemDB> recipeFrom(int32_t inscription);

    List<Text>& log() const { return atHome<ArtifactServer>().log_; }

    List<Text> log_;  // of all players, the latest first
};

}
