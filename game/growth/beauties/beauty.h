#pragma once

#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
}
namespace BeautySystem {
struct beauty_info;
}
struct BeautyDB;
struct Beauty_FateDB;
struct Beauty_UpGradeDB;

using BeautyInfo = Ref<BeautySystem::beauty_info>;

// What the tables say about a beauty, and what can be done for her.
namespace beauties {

enum Unlocking { Locked = -1, Ready = 1, Unlocked = 2 };

Ref<BeautyDB> rowOf(const BeautyInfo& beauty);
Ref<Beauty_UpGradeDB> levelOf(const BeautyInfo& beauty);  // the first level before she has any
Ref<Beauty_UpGradeDB> nextLevelOf(const BeautyInfo& beauty);
List<Ref<Beauty_FateDB>> fatesOf(const BeautyInfo& beauty);

bool canRise(const BeautyInfo& beauty);  // the bag holds a present that she can still take
bool holdsCards(const Beauty_FateDB& fate);
bool canMeetFate(const BeautyInfo& beauty);

Text levelText(const BeautyInfo& beauty);
void showProgress(const BeautyInfo& beauty, const Ref<Label>& words, const Ref<Sprite>& bar);

}
