#pragma once

#include "actors/panel_models/player_sculpt_param.h"
#include "actors/panel_models/ui_3d_model_mgr.h"

namespace engine {
class BoxCollider;
}

class Player3DAnimator;
class RenderQueueBySprite;

// A place for a model on a panel, drawn right above the sprite of its node. It comes from
// UI3DModelMgr::Pool and ends with its node.
class UI3DModel : public Component {
public:
    void Bind(int32_t number, const Ref<Node>& widget);
    void UnBind();

    void LoadClothModel(const Ref<PlayerSculptParam>& param);  // loads only what has changed
    void LoadOtherModel(const Ref<PlayerSculptParam>& param);
    void SetRotateStatus(bool allow);
    void ResetRotateStatus();
    void PlayDefaultAni();
    void PlayDefaultIdleAni();
    void ForceRenderQueue();  // must be called after the panel's depth has changed
    void SetEffectScale(const Ref<Node>& model);
    void SetEffectScale(float scale);
    void ReleaseResModel();

    int32_t index = -1;  // its number while it is bound
    Ref<Node> modelBaseObj, modelScaleObj;
    Ref<Node> modelInstance;  // the body or the main model
    Ref<Node> mountModel, wingModel, weaponModel, magicCircleModel, footprintModel, haloModel;
    Ref<Node> hunHuanModel, longShenModel, lingHuanModel;
    Ref<Node> expGuardEquipModel, reduceGuardEquipModel;
    Ref<PlayerSculptParam> cacheUIModelData;

protected:
    void onStart() override;
    void onDestroy() override;

private:
    struct Part;

    void SetPanelDbInfo(const Ref<PlayerSculptParam>& param);
    void take(const Ref<PlayerSculptParam>& param);
    void OnLoadClothDone(const Ref<Node>& model, const Value& request);
    void OnLoadOtherDone(const Ref<Node>& model, const Value& request);
    void dressPart(const Part& part);
    void placePart(const Part& part);
    void releaseChanged(const PlayerSculptParam& next);
    void releasePart(const Part& part);
    void checkRenderQueue();
    Ref<Player3DAnimator> mainAnimator() const;

    // A copy of what the last load asked for, since the panel may change its own parameter. Models
    // of earlier loads are dropped.
    Ref<PlayerSculptParam> wanted;
    Ref<Node> goParent;
    Ref<Sprite> centerSprite;
    Ref<BoxCollider> DragRotaCollider;
    Ref<RenderQueueBySprite> modelRenderQueue;
    Vec3 _defaultBoxColliderPos{0, 200, -20}, _defaultBoxColliderSize{300, 400, 1};
    float finalScale = 1;
    bool isRefresh = false;  // the model has been put into the panel's drawing order
};

// Returns the node's place for a model, which is made at the first call.
Ref<UI3DModel> modelSlot(const Ref<Node>& holder, bool turnsByDrag);

// Returns the wish for a figure on a panel. systemId is the panel's UI3DModelMgr::UISystemUID. The
// figure of a character has no modelId, but clothes and other parts that the caller adds.
Ref<PlayerSculptParam> modelOn(const Ref<Sprite>& centre, int32_t systemId,
                               int32_t modelId = PlayerSculptParam::none);

// Returns the wish for the hero's own figure, with his clothes, weapon and wings.
Ref<PlayerSculptParam> heroModel();

// Gives the figure the hero's job, sex and clothes.
void wearHeroClothes(PlayerSculptParam& figure);

// Puts clothes, a weapon or wings on the figure. Models of other kinds are ignored.
void wearFashion(PlayerSculptParam& figure, int32_t model);
