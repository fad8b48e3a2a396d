#pragma once

#include "engine/names.h"

// Which cameras are to see a copy of a model.
enum class ModelLayer {
    None,  // those that see its template
    Game,
    Quill,
    UIMODE,
    QuillTOP,
    Temporary,
    MODEREF,
    MASKEFFECT,
    STORY,
    NPC,
    BodyShadow,
    NoShadow,
};

// Makes models and effects of their templates.
class Model3DLoader {
public:
    static Ref<Node> Clone(const Ref<Node>& cloneSource, ModelLayer layer, const Ref<Node>& parent);

    // These bring a model's template into memory; with DontDestroy it outlives the map. An id of 0
    // or -1 is the job's plain body or weapon, -2 is none.
    static void LoadCloth(int32_t id, int32_t job, int32_t gender, bool DontDestroy);
    static void LoadWeapon(int32_t id, int32_t job, bool DontDestroy);
    static void LoadOther(int32_t id, bool DontDestroy);

    static int32_t GetClothResID(int32_t id, int32_t sex, int32_t job);
    static int32_t GetWeaponResID(int32_t id, int32_t weaponHand, int32_t job);
    static int32_t GetAniControlKey(int32_t sex, int32_t job);  // of ani_dicDB
};
