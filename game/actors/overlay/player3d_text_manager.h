#pragma once

#include "engine/names.h"

#include <deque>

class Player3D;
struct SkillBuffFlyPicture;

// The numbers and words that rise over a figure. Each kind keeps a pause between two of its texts.
class Player3DTextManager : public Object {
public:
    void Init(const Ref<Player3D>& owner);

    void AddHPChangeText(int64_t num);
    // `flags` is the kind of the blow: 0 plain, 1 sacred, 2 critical, 8 through the armour, 21 to
    // 23 from a soul, 32 missed. AddInjuryTextList lets the text wait for its turn.
    void AddInjuryTextList(int64_t num, uint32_t attacker, bool die, int32_t flags,
                           int32_t AttackerType);
    void AddInjuryText(int64_t num, uint32_t attacker, bool die, int32_t flags,
                       int32_t AttackerType);
    // A `multiple` of 1000 is the usual experience.
    void AddExpText(int64_t num, int32_t multiple, const Text& addType);
    void AddQuillSkillFlyPicture(const SkillBuffFlyPicture& picture);
    void AddCombatUISkillFlyPicture(const SkillBuffFlyPicture& picture);

private:
    struct Queue {
        float pause;  // seconds
        std::deque<std::function<void()>> waiting = {};
        RoutineHandle showing = {};
    };

    void enqueue(Queue& queue, std::function<void()> show);
    Routine showInTurn(Queue& queue);
    void MakeAddExpFont(int64_t num, int32_t multiple, const Text& addType);
    void MakeShowsSkillFlyPicture(const SkillBuffFlyPicture& picture);
    void MakeCombatShowsSkillFlyPicture(const SkillBuffFlyPicture& picture);
    Vec3 screenPlace(float height = 0) const;

    Ref<Player3D> player;
    Queue injureQueue{0.2f}, addExpParamQueue{0.2f};
    Queue addQuillSkillFlyPictureQueue{0.5f}, addCombatUISkillFlyPictureQueue{0.5f};
};
