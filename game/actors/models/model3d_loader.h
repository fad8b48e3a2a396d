#pragma once

#include "assets/loader/source_loader_type.h"
#include "engine/base/callback.h"
#include "engine/names.h"

// The layer of a copy of a model. It decides which cameras see the copy.
enum class ModelLayer {
    None,  // the layer of the template
    Game,
    Quill,
    UIMODE,
    QuillTOP,
    Temporary,
    MODEREF,
    MASKEFFECT,  // no camera sees it
    STORY,
    NPC,
    BodyShadow,
    NoShadow,
};

// Finds the templates of models by their ids, and makes copies of them.
class Model3DLoader : public Object {
public:
    // Gets the shared template, which must be cloned at once, and the caller's parameter. It may be
    // called before the load function returns. If the load fails, it is never called.
    using LoadModelCallBack = Callback<Ref<Node>, Value>;
    using Source = InterSource::StaticData::SourceLoderType;

    static constexpr int32_t noModel = -2;

    static Ref<Model3DLoader> Instance();

    // An id of 0 or -1 is the job's plain body or weapon. With DontDestroy a template outlives the
    // map; createAniPre is added to the key of a player's controller.
    void LoadCloth(int32_t id, int32_t job, int32_t gender, ModelLayer layer,
                   const LoadModelCallBack& callBack, const Value& param = {},
                   bool DontDestroy = false, int32_t createAniPre = 0,
                   Source sourceLoderType = Source::BQASSET);
    void LoadWeapon(int32_t id, int32_t job, ModelLayer layer, const LoadModelCallBack& callBack,
                    const Value& param = {}, bool DontDestroy = false,
                    Source sourceLoderType = Source::BQASSET);
    void LoadOther(int32_t id, ModelLayer layer, const LoadModelCallBack& callBack,
                   const Value& param = {}, bool DontDestroy = false,
                   Source sourceLoderType = Source::BQASSET);
    void LoadOther(const Text& id, ModelLayer layer, const LoadModelCallBack& callBack,
                   const Value& param = {}, bool DontDestroy = false,
                   Source sourceLoderType = Source::BQASSET);

    static Ref<Node> Clone(const Ref<Node>& cloneSource, ModelLayer layer,
                           const Ref<Node>& parent = {});

    static int32_t GetClothResID(int32_t id, int32_t sex, int32_t job);
    static int32_t GetWeaponResID(int32_t id, int32_t weaponHand, int32_t job);
    static int32_t GetAniControlKey(int32_t sex, int32_t job);  // a key of ani_dicDB
    static bool showsBaseWeapon();  // whether players without a weapon hold a plain one
    static int32_t layerMask(ModelLayer layer);  // the layer's number in the engine

    // If the model's root has no animator, the controller may go to the one that a Player3DAnimator
    // names.
    static inline bool aniCheckPlayer3DAnimator = true;

private:
    struct LoadModelParam : Object {
        LoadModelCallBack callBack;
        Value callBackParam;
        Text idStr;
        bool DontDestroy = false;
        int32_t aniControlKey = 0;  // 0 for a model that has its own controller
        Source sourceLoderType{};
    };

    int32_t defaultCloth();
    void load(const Text& name, const LoadModelCallBack& callBack, const Value& param,
              bool DontDestroy, Source source, int32_t aniControlKey = 0);
    void OnModelLoaded(const Value& asset, const Value& param);
    void loadController(const Ref<Node>& model, const Ref<LoadModelParam>& request);
    static void SafeCallBack(const Ref<Node>& model, const LoadModelParam& request);

    static Ref<Model3DLoader> _instance;
    int32_t defaultClothId = 0;
};
