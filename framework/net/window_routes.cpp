/*
 * Finds the logic methods that hear a reply, by its window and talk number, and calls them with
 * the payload in the form they expect. The lookup yields rows of the constant routes table.
 * Delivering to a row fetches the logic object by name, reads the signature of its method and
 * decodes the payload to match. A second, shorter table lists the replies that belong to views; it
 * serves only the questions whether a window is known and whether a reply is for a view. The
 * routes and signatures also answer the engine's FormerNames, through a hook set during static
 * initialization.
 */
#include "net/window_routes.h"

#include "core/model_manager.h"
#include "engine/reflection/former_names.h"
#include "engine/reflection/registry.h"
#include "protocol/message_type.h"

#include <cxxabi.h>

#include <unordered_map>

#include <fmt/format.h>

// clang-format off

// Sorted by window and talk. If several methods hear the same reply, they hear it in this order.
static constexpr WindowRoute routes[] = {
    {1, 1,      "WinPanelLogic", "UpdateWinPanelInfo"},
    {1, 2,      "WingLianLingPanelLogic", "ReceivePanelInfo"},
    {1, 3,      "WingLianLingPanelLogic", "ReceiveGossipLevelInfo"},
    {1, 4,      "WingLianLingPanelLogic", "ReceiveRetOperate"},
    {1, 5,      "WingLianLingPanelLogic", "SpiritSymbolFusionTransform"},
    {1, 7,      "WingLianLingPanelLogic", "UpdateAttrElixirPanel"},
    {2, 0,      "LogicLibrary.HorseSystemLogic", "UpdateSystemDate"},
    {2, 0,      "LogicLibrary.WingSystemLogic", "UpdateSystemDate"},
    {2, 0,      "LogicLibrary.FaZhenSystemLogic", "UpdateSystemDate"},
    {2, 0,      "LogicLibrary.TraceSystemLogic", "UpdateSystemDate"},
    {2, 2,      "LogicLibrary.HorseSystemLogic", "UpdateMedicalInfo"},
    {2, 2,      "LogicLibrary.WingSystemLogic", "UpdateMedicalInfo"},
    {2, 2,      "LogicLibrary.FaZhenSystemLogic", "UpdateMedicalInfo"},
    {2, 2,      "LogicLibrary.TraceSystemLogic", "UpdateMedicalInfo"},
    {2, 3,      "LogicLibrary.HorseSystemLogic", "OnMedicalResult"},
    {2, 3,      "LogicLibrary.WingSystemLogic", "OnMedicalResult"},
    {2, 3,      "LogicLibrary.FaZhenSystemLogic", "OnMedicalResult"},
    {2, 3,      "LogicLibrary.TraceSystemLogic", "OnMedicalResult"},
    {2, 6,      "LogicLibrary.HorseSystemLogic", "UpdateAutoStatus"},
    {2, 6,      "LogicLibrary.WingSystemLogic", "UpdateAutoStatus"},
    {2, 6,      "LogicLibrary.FaZhenSystemLogic", "UpdateAutoStatus"},
    {2, 6,      "LogicLibrary.TraceSystemLogic", "UpdateAutoStatus"},
    {2, 10,     "LogicLibrary.HorseSystemLogic", "UpdateRightDate"},
    {2, 10,     "LogicLibrary.WingSystemLogic", "UpdateRightDate"},
    {2, 10,     "LogicLibrary.FaZhenSystemLogic", "UpdateRightDate"},
    {2, 10,     "LogicLibrary.TraceSystemLogic", "UpdateRightDate"},
    {2, 11,     "LogicLibrary.HorseSystemLogic", "UpdateAvatar"},
    {2, 11,     "LogicLibrary.WingSystemLogic", "UpdateAvatar"},
    {2, 11,     "LogicLibrary.FaZhenSystemLogic", "UpdateAvatar"},
    {2, 11,     "LogicLibrary.TraceSystemLogic", "UpdateAvatar"},
    {2, 12,     "LogicLibrary.WingSystemLogic", "UpdateSkillList"},
    {2, 12,     "LogicLibrary.FaZhenSystemLogic", "UpdateSkillList"},
    {2, 12,     "LogicLibrary.TraceSystemLogic", "UpdateSkillList"},
    {5, 1,      "LogicLibrary.DailyPanelLogic", "UpdateDailyPanelData"},
    {5, 5,      "LogicLibrary.DailyPanelLogic", "UpdateActivePointData"},
    {5, 7,      "LogicLibrary.DailyPanelLogic", "UpdateSomeActivityData"},
    {7, 3,      "LogicLibrary.HorseSystemLogic", "OnUpgradeEquipResult"},
    {13, 1,     "LogicLibrary.InnateVIP3DPanelLogic", "UpdateInnateVip3DInfo"},
    {13, 4,     "LogicLibrary.InnateVIP3DPanelLogic", "UpdateUpgradeResult"},
    {13, 5,     "LogicLibrary.InnateVIP3DPanelLogic", "UpdateFreeVipGradeInfo"},
    {14, 2,     "LogicLibrary.NewBossLogic", "UpdateVIPBossData"},
    {14, 3,     "LogicLibrary.NewBossLogic", "UpdateMaterialBossData"},
    {14, 6,     "LogicLibrary.NewBossLogic", "UpdatePersonalBossData"},
    {14, 7,     "LogicLibrary.NewBossLogic", "UpdateWorldBossFatigueMsg"},
    {17, 1,     "LogicLibrary.EquipGemLogic", "UpdateMainInfo"},
    {17, 3,     "LogicLibrary.EquipGemLogic", "UpdateStoneBurnishOrEnchantResult"},
    {19, 1,     "LogicLibrary.MaterialSystemLogic", "OnMaterialResult"},
    {20, 1,     "LogicLibrary.TargetPanelLogic", "UpdateTotalPageData"},
    {20, 2,     "LogicLibrary.TargetPanelLogic", "UpdateCurPageData"},
    {20, 3,     "LogicLibrary.TargetPanelLogic", "UpdateCurAchieveData"},
    {20, 5,     "LogicLibrary.TargetPanelLogic", "UpdateRedPointData"},
    {20, 6,     "LogicLibrary.TargetPanelLogic", "UpdataCurPageBtnState"},
    {20, 7,     "LogicLibrary.TargetPanelLogic", "UpdataTargetTask"},
    {21, 1,     "LogicLibrary.FashionSystemPanelLogic", "ResPartInfo"},
    {21, 2,     "LogicLibrary.FashionSystemPanelLogic", "ResSuitInfo"},
    {21, 3,     "LogicLibrary.FashionSystemPanelLogic", "ResRedPointInfo"},
    {21, 4,     "LogicLibrary.FashionSystemPanelLogic", "UpdateFashionInfo"},
    {21, 5,     "LogicLibrary.FashionSystemPanelLogic", "UpdateSuitActAttrNum"},
    {21, 6,     "LogicLibrary.FashionSystemPanelLogic", "UpdateHaloState"},
    {21, 7,     "LogicLibrary.FashionSystemPanelLogic", "ResFashionActAllAttr"},
    {21, 8,     "LogicLibrary.FashionSystemPanelLogic", "ResFashionInfoStars"},
    {21, 9,     "LogicLibrary.FashionSystemPanelLogic", "RefreshFashionInfoStars"},
    {21, 10,    "LogicLibrary.FashionSystemPanelLogic", "ResGetAllSuitActNumberData"},
    {23, 1,     "LogicLibrary.SkillPanel3DLogic", "UpdatePracticeSkillData"},
    {23, 2,     "LogicLibrary.SkillPanel3DLogic", "UpdateOneKeyPracticeSkillData"},
    {26, 1,     "LogicLibrary.UnionSystemLogic", "UpdateBossData"},
    {27, 1,     "LogicLibrary.UnionSystemLogic", "UpdateWarInfoData"},
    {27, 3,     "LogicLibrary.UnionSystemLogic", "UpdateWarCapableData"},
    {27, 4,     "LogicLibrary.GuildWarPanelLogic", "UpdateWarData"},
    {27, 5,     "LogicLibrary.GuildWarPanelLogic", "UpdateScoreData"},
    {27, 6,     "LogicLibrary.GuildWarPanelLogic", "OnFightingResult"},
    {27, 7,     "LogicLibrary.GuildWarPanelLogic", "UpdateMonsterData"},
    {27, 8,     "LogicLibrary.GuildWarPanelLogic", "SetStartStatus"},
    {27, 9,     "LogicLibrary.GuildWarPanelLogic", "SetHelpInfo"},
    {30, 1,     "LogicLibrary.ArtifactSystemLogic", "UpdateArtifactBuildLogData"},
    {30, 2,     "LogicLibrary.ArtifactSystemLogic", "UpdateGetNewArtifactData"},
    {30, 3,     "LogicLibrary.ArtifactSystemLogic", "UpdateGodSoldierStrongData"},
    {30, 4,     "LogicLibrary.ArtifactSystemLogic", "UpdateInscriptionStrongData"},
    {30, 5,     "LogicLibrary.ArtifactSystemLogic", "UpdateInlayInscriptionResult"},
    {30, 6,     "LogicLibrary.ArtifactSystemLogic", "UpdateTreasureBoxPanelData"},
    {38, 1,     "LogicLibrary.PetSystemLogic", "InitAllPetData"},
    {38, 2,     "LogicLibrary.PetSystemLogic", "UpdateLevelData"},
    {38, 3,     "LogicLibrary.PetSystemLogic", "UpdateTrainData"},
    {38, 4,     "LogicLibrary.PetSystemLogic", "UpdateFollowStatus"},
    {38, 5,     "LogicLibrary.PetSystemLogic", "UpdateEquipHoleStatus"},
    {38, 6,     "LogicLibrary.PetSystemLogic", "UpdatePetData"},
    {38, 7,     "LogicLibrary.PetSystemLogic", "UpdatePetLevelAttriData"},
    {38, 8,     "LogicLibrary.PetSystemLogic", "UpdatePetTrainAttriData"},
    {38, 9,     "LogicLibrary.PetSystemLogic", "UpdatePetEquipAttriData"},
    {38, 10,    "LogicLibrary.PetSystemLogic", "UpdatePetSkillData"},
    {38, 11,    "LogicLibrary.PetSystemLogic", "UpdatePowerData"},
    {38, 12,    "LogicLibrary.PetSystemLogic", "UpdateFightStatus"},
    {38, 13,    "LogicLibrary.PetSystemLogic", "InitPetFetterData"},
    {38, 14,    "LogicLibrary.PetSystemLogic", "UpdatePetFetterLv"},
    {38, 18,    "LogicLibrary.PetSystemLogic", "UpdatePetAllAttr"},
    {41, 0,     "CommonReplies", "TellServers"},
    {41, 1,     "CommonReplies", "TellFortress"},
    {41, 2,     "LogicLibrary.NewBossLogic", "UpdateCrossServerListData"},
    {41, 3,     "CommonReplies", "TellOfficers"},
    {41, 4,     "LogicLibrary.NewBossLogic", "UpdateCrossServerBossData"},
    {41, 5,     "LogicLibrary.NewBossLogic", "UpdateTaskCrossServerBossData"},
    {41, 10,    "CommonReplies", "TellGuardLevel"},
    {41, 11,    "CommonReplies", "TellFortressPrestige"},
    {43, 0,     "LogicLibrary.DuoQiPanelLogic", "UpdateSignUpPlayerInfo"},
    {43, 1,     "LogicLibrary.DuoQiPanelLogic", "UpdateSignUpStatus"},
    {43, 3,     "LogicLibrary.DuoQiPanelLogic", "UpdateFieldInfo"},
    {43, 4,     "LogicLibrary.DuoQiPanelLogic", "UpdateTeamInfo"},
    {43, 6,     "LogicLibrary.DuoQiPanelLogic", "UpdateEndInfo"},
    {43, 8,     "LogicLibrary.DuoQiPanelLogic", "UpdateSignUpPercent"},
    {44, 0,     "LogicLibrary.DianFengPanelLogic", "UpdateSignUpPlayerInfo"},
    {44, 1,     "LogicLibrary.DianFengPanelLogic", "UpdateSignUpStatus"},
    {44, 3,     "LogicLibrary.DianFengPanelLogic", "UpdateFieldInfo"},
    {44, 4,     "LogicLibrary.DianFengPanelLogic", "UpdateTeamInfo"},
    {44, 6,     "LogicLibrary.DianFengPanelLogic", "UpdateEndInfo"},
    {44, 8,     "LogicLibrary.DianFengPanelLogic", "UpdateSignUpPercent"},
    {47, 1,     "LogicLibrary.FractureCaveLogic", "ShowFloorTips"},
    {47, 2,     "LogicLibrary.FractureCaveLogic", "ShowAccount"},
    {48, 3,     "LogicLibrary.RedPacketCtrlLogic", "RedPacketAnswerGet"},
    {48, 4,     "LogicLibrary.RedPacketCtrlLogic", "RedPacketAnswerHistory"},
    {57, 2,     "LogicLibrary.OfflineHookLogic", "UpdateRemainTime"},
    {58, 1,     "LogicLibrary.BigNewIconLogic", "UpdateBigNewEventData"},
    {58, 2,     "LogicLibrary.BigNewIconLogic", "UpdateBigNewEventStatus"},
    {58, 3,     "LogicLibrary.BigNewIconLogic", "UpdateBigNewEventPreviewData"},
    {58, 4,     "LogicLibrary.BigNewIconLogic", "UpdateBigNewEventPreviewStatus"},
    {62, 1,     "LogicLibrary.TreasureMapPanelLogic", "StartGoToTreasureMap"},
    {62, 3,     "LogicLibrary.TreasureMapPanelLogic", "UpdateAwardInfo"},
    {64, 1,     "LogicLibrary.NpcMapLogic", "UpdateMapBossInfo"},
    {65, 4,     "CommonReplies", "TellRecharge"},
    {68, 1,     "LogicLibrary.QuanMinDaTiLogic", "ShowLeftQuestion"},
    {68, 2,     "LogicLibrary.QuanMinDaTiLogic", "UpdateQuestionResult"},
    {68, 3,     "LogicLibrary.QuanMinDaTiLogic", "UpdateQuestionAnswer"},
    {68, 4,     "LogicLibrary.QuanMinDaTiLogic", "UpdateGift"},
    {68, 5,     "LogicLibrary.QuanMinDaTiLogic", "UpdateRightNum"},
    {68, 6,     "LogicLibrary.QuanMinDaTiLogic", "UpdateAwardInfo"},
    {68, 8,     "LogicLibrary.QuanMinDaTiLogic", "UpdateChoose"},
    {68, 9,     "LogicLibrary.QuanMinDaTiLogic", "UpdateRank"},
    {81, 4,     "CommonReplies", "ShowNeedHelp"},
    {84, 3,     "LogicLibrary.SelectItemPanelLogic", "UpdatePanelInfo"},
    {92, 1,     "LogicLibrary.FriendlyTipsPanelLogic", "SetApfMainPanelInfo"},
    {93, 1,     "LogicLibrary.TalismanPanelLogic", "UpdateTalismanPanelData"},
    {93, 2,     "LogicLibrary.TalismanPanelLogic", "UpdateMainCharacterTalismanLevel"},
    {95, 1,     "LogicLibrary.AttributeLogic", "SetAttributeIconState"},
    {95, 2,     "LogicLibrary.AttributeLogic", "SetAttributeIconRedPoint"},
    {95, 3,     "LogicLibrary.AttributeBuyTipLogic", "SetAttributeIconState"},
    {96, 4,     "CommonReplies", "TellExpiredPet"},
    {97, 0,     "LogicLibrary.UnionSystemLogic", "SetTurntableData"},
    {97, 1,     "LogicLibrary.UnionSystemLogic", "UpdateTurntableData"},
    {97, 10,    "LogicLibrary.UnionSystemLogic", "OnDepositItemResult"},
    {97, 11,    "LogicLibrary.UnionSystemLogic", "OnExtractItemResult"},
    {97, 13,    "LogicLibrary.UnionSystemLogic", "UpdateDepotMoneyData"},
    {97, 14,    "LogicLibrary.UnionSystemLogic", "UpdateDepotSettingData"},
    {98, 1,     "LogicLibrary.SittingLogic", "StartSitting"},
    {98, 2,     "LogicLibrary.SittingLogic", "UpdateSittingMsg"},
    {99, 1,     "LogicLibrary.FlowerSystemLogic", "UpdateGivenRecord"},
    {99, 2,     "LogicLibrary.FlowerSystemLogic", "UpdateFloralMoney"},
    {99, 3,     "LogicLibrary.FlowerSystemLogic", "UpdateAcceptRecord"},
    {99, 5,     "LogicLibrary.FlowerSystemLogic", "UpdateGivenMemData"},
    {99, 6,     "LogicLibrary.FlowerSystemLogic", "OnReceiveFlowerValue"},
    {102, 1,    "LogicLibrary.MarrySystemLogic", "UpdateMarriageData"},
    {102, 2,    "LogicLibrary.MarrySystemLogic", "UpdateHallData"},
    {102, 4,    "LogicLibrary.MarrySystemLogic", "UpdateWeddingData"},
    {102, 6,    "LogicLibrary.MarrySystemLogic", "UpdateWeddingNotifyData"},
    {102, 7,    "LogicLibrary.MarrySystemLogic", "UpdateRelationData"},
    {102, 8,    "LogicLibrary.MarrySystemLogic", "OnConcernResult"},
    {102, 9,    "LogicLibrary.MarrySystemLogic", "UpdateSceneObjectMarriageStatus"},
    {102, 10,   "LogicLibrary.MarrySystemLogic", "UpdateMainCharacterMarriageStatus"},
    {102, 11,   "LogicLibrary.MarrySystemLogic", "OnEditNoticeResult"},
    {102, 12,   "LogicLibrary.MarrySystemLogic", "OnProposeResult"},
    {103, 1,    "LogicLibrary.WeddingPanelLogic", "UpdateWeddingData"},
    {103, 2,    "LogicLibrary.WeddingPanelLogic", "UpdateProgressData"},
    {103, 3,    "LogicLibrary.WeddingPanelLogic", "UpdatePatrolLeftData"},
    {103, 4,    "LogicLibrary.WeddingPanelLogic", "UpdatePatrolData"},
    {103, 5,    "LogicLibrary.WeddingPanelLogic", "UpdateFollowStateData"},
    {104, 1,    "LogicLibrary.MarrySystemLogic", "UpdateMarryRingData"},
    {104, 2,    "LogicLibrary.MarrySystemLogic", "OnRingLevelUpResult"},
    {105, 2,    "LogicLibrary.BarrageLogic", "OnEditNoticeResult"},
    {105, 4,    "LogicLibrary.BarrageLogic", "UpdateEditNoticeTime"},
    {108, 0,    "LogicLibrary.JadeSystemLogic", "UpdateSystemDate"},
    {108, 2,    "LogicLibrary.JadeSystemLogic", "UpdateMedicalInfo"},
    {108, 3,    "LogicLibrary.JadeSystemLogic", "OnMedicalResult"},
    {108, 6,    "LogicLibrary.JadeSystemLogic", "UpdateAutoStatus"},
    {108, 10,   "LogicLibrary.JadeSystemLogic", "UpdateRightDate"},
    {109, 0,    "LogicLibrary.PifengSystemLogic", "UpdateSystemDate"},
    {109, 2,    "LogicLibrary.PifengSystemLogic", "UpdateMedicalInfo"},
    {109, 3,    "LogicLibrary.PifengSystemLogic", "OnMedicalResult"},
    {109, 6,    "LogicLibrary.PifengSystemLogic", "UpdateAutoStatus"},
    {109, 10,   "LogicLibrary.PifengSystemLogic", "UpdateRightDate"},
    {110, 0,    "LogicLibrary.TrumpSystemLogic", "UpdateSystemDate"},
    {110, 2,    "LogicLibrary.TrumpSystemLogic", "UpdateMedicalInfo"},
    {110, 3,    "LogicLibrary.TrumpSystemLogic", "OnMedicalResult"},
    {110, 6,    "LogicLibrary.TrumpSystemLogic", "UpdateAutoStatus"},
    {110, 10,   "LogicLibrary.TrumpSystemLogic", "UpdateRightDate"},
    {120, 1,    "LogicLibrary.MaterialSystemLogic", "OnEquipResult"},
    {120, 2,    "LogicLibrary.MaterialSystemLogic", "Result_JewelryFusion"},
    {121, 1,    "LogicLibrary.EquipSystemLogic", "OnAppendSpiritResult"},
    {122, 1,    "CommonReplies", "KeepPrivilegeCards"},
    {122, 2,    "CommonReplies", "KeepPrivilegeCard"},
    {122, 2,    "LogicLibrary.VIPPrivilegeCardPanelLogic", "OnUpdatePrivilegeCardData"},
    {1000, 1,   "LogicLibrary.HorseSystemLogic", "UpdateTime"},
    {1000, 1,   "LogicLibrary.WingSystemLogic", "UpdateTime"},
    {1000, 1,   "LogicLibrary.FaZhenSystemLogic", "UpdateTime"},
    {1000, 1,   "LogicLibrary.TraceSystemLogic", "UpdateTime"},
    {1002, 3,   "LogicLibrary.GuildTaskPanelLogic", "UpdateRewardTaskData"},
    {1002, 4,   "LogicLibrary.GuildTaskPanelLogic", "UpdateGuildTaskData"},
    {1002, 4,   "LogicLibrary.UnionSystemLogic", "UpdateTaskData"},
    {1002, 21,  "CommonReplies", "TellStoryProgress"},
    {1004, 1,   "LogicLibrary.ChangeStrongerLogic", "UpdateChangeStrongerAllData"},
    {1005, 1,   "LogicLibrary.CounterAttackPanelLogic", "UpdateCounterattackResult"},
    {1005, 2,   "LogicLibrary.CounterAttackPanelLogic", "UpdateAttackerData"},
    {1007, 1,   "LogicLibrary.TaskFlyShoesLogic", "UpdateUseSuccess"},
    {1008, 1,   "LogicLibrary.SlaveSkillLogic", "ResSoulSkillPanelFun"},
    {1008, 2,   "LogicLibrary.SlaveSkillLogic", "ResSoulSkillUpLevelResultFun"},
    {1010, 1,   "LogicLibrary.GodPowerEquipPanelLogic", "UpdateEnterGameSendData"},
    {1010, 2,   "LogicLibrary.GodPowerEquipPanelLogic", "UpdateGodPowerPnaelData"},
    {1010, 3,   "LogicLibrary.GodPowerEquipPanelLogic", "UpdateStrengthenData"},
    {1010, 4,   "LogicLibrary.GodPowerEquipPanelLogic", "UpdateEquipUpGrageSucc"},
    {1010, 5,   "LogicLibrary.GodPowerEquipPanelLogic", "UpdateSubSystem"},
    {1010, 6,   "LogicLibrary.GodPowerEquipPanelLogic", "UpdateEnergyData"},
    {1010, 7,   "LogicLibrary.GodPowerEquipPanelLogic", "UpdatePartInAwardsCount"},
    {1010, 8,   "LogicLibrary.GodPowerEquipPanelLogic", "UpdateTotalGodPowerValue"},
    {1010, 9,   "LogicLibrary.GodPowerEquipPanelLogic", "UpdateShopPanel"},
    {1013, 1,   "LogicLibrary.GMPanelLogic", "Result_GMPrivilegePanelData"},
    {1013, 2,   "LogicLibrary.GMPanelLogic", "Result_GMPrivilegeDayAward"},
    {1013, 3,   "LogicLibrary.GMPanelLogic", "Result_GMPartnerOpenPanel"},
    {1013, 4,   "LogicLibrary.GMPanelLogic", "Result_GMPartnerDayAward"},
    {1013, 5,   "LogicLibrary.GMPanelLogic", "Result_PrivilegePanelItemInfo"},
    {1013, 6,   "LogicLibrary.GMPanelLogic", "Result_PartnerPanelItemInfo"},
    {1014, 1,   "LogicLibrary.TokenFuLiLogic", "Result_ShopPanelData"},
    {1014, 2,   "LogicLibrary.TokenFuLiLogic", "Result_GetAwards"},
    {1017, 1,   "LogicLibrary.TreasureHuntSystemLogic", "Result_OpenInfo"},
    {1017, 2,   "LogicLibrary.TreasureHuntSystemLogic", "Result_TreasureHunt"},
    {1017, 3,   "LogicLibrary.TreasureHuntSystemLogic", "Result_TreasureHuntBagIsFull"},
    {1018, 1,   "LogicLibrary.DragonGodPanelLogic", "ReceiveDragonGodStarPanel"},
    {1018, 2,   "LogicLibrary.DragonGodPanelLogic", "ReceiveDragonGodUpStarSucc"},
    {1018, 3,   "LogicLibrary.DragonGodPanelLogic", "ReceiveDragonGodDressModelSucc"},
    {1018, 4,   "LogicLibrary.DragonGodPanelLogic", "ReceiveActDragonGodSucc"},
    {1019, 1,   "LogicLibrary.SupportResourceGePanelLogic", "ReceiveOpenPanel"},
    {1019, 2,   "LogicLibrary.SupportResourceGePanelLogic", "ReceiveBuyItem"},
    {1020, 1,   "LogicLibrary.SupportResourceGePanelLogic", "ReceiveOpenInfiniteResoursePanel"},
    {1020, 2,   "LogicLibrary.SupportResourceGePanelLogic", "ReceiveInfiniteResourseUpdateSiglePanel"},
    {1022, 1,   "LogicLibrary.GodsSystemPanelLogic", "ReceiveOpenGodsPanel"},
    {1022, 2,   "LogicLibrary.GodsSystemPanelLogic", "ReceiveGodsHandle"},
    {1022, 3,   "LogicLibrary.GodsSystemPanelLogic", "ReceiveReqBattle"},
    {1022, 4,   "LogicLibrary.GodsSystemPanelLogic", "ReceiveReqTransform"},
    {1022, 5,   "LogicLibrary.GodsSystemPanelLogic", "ReceiveOnEnterGodsState"},
    {1022, 6,   "LogicLibrary.GodsSystemPanelLogic", "ReceiveUpDateGodsTransformState"},
    {2000, 0,   "LogicLibrary.ExperiencePanelLogic", "UpdateBriefInfo"},
    {2000, 1,   "LogicLibrary.ExperiencePanelLogic", "UpdateCoupleScaleResult"},
    {2001, 1,   "LogicLibrary.SpiritEquipPanelLogic", "UpdateAllAttrMsg"},
    {2001, 2,   "LogicLibrary.SpiritEquipPanelLogic", "RefineResultMsg"},
    {2001, 3,   "LogicLibrary.SpiritEquipPanelLogic", "UpdateActivePos"},
    {2002, 0,   "LogicLibrary.ExperiencePanelLogic", "UpdateSweepCopy"},
    {2003, 1,   "LogicLibrary.AlchemyPanelLogic", "UpdateAlchemyPanelData"},
    {2003, 2,   "LogicLibrary.AlchemyPanelLogic", "UpdateSingleAlchemyData"},
    {2003, 3,   "LogicLibrary.AlchemyPanelLogic", "UpdateAlchemyScheduleyData"},
    {2003, 4,   "LogicLibrary.AlchemyPanelLogic", "UpdateLeachScheduleData"},
    {2004, 1,   "LogicLibrary.GodSkillPanelLogic", "UpdateAllGodSkillData"},
    {2004, 2,   "LogicLibrary.GodSkillPanelLogic", "UpdateUpGradeGodSkillData"},
    {2004, 3,   "LogicLibrary.GodSkillPanelLogic", "UpdateNotifyAdvancePanelData"},
    {2004, 4,   "LogicLibrary.GodSkillPanelLogic", "UpdateSendTaskBarActiveNotice"},
    {2004, 5,   "LogicLibrary.GodSkillPanelLogic", "UpdateAutoUpGradeState"},
    {2004, 7,   "LogicLibrary.GodSkillPanelLogic", "UpdateCurGodSkillAppearanceType"},
    {2006, 1,   "LogicLibrary.HotSpringPanelLogic", "UpdateMainInfo"},
    {2006, 2,   "LogicLibrary.HotSpringPanelLogic", "UpdateExpInfo"},
    {2006, 3,   "LogicLibrary.HotSpringPanelLogic", "ShowInvitedWindow"},
    {2006, 4,   "LogicLibrary.HotSpringPanelLogic", "UpdateSelectPlayerInfo"},
    {2006, 5,   "LogicLibrary.HotSpringPanelLogic", "UpdateBossTimeInfo"},
    {2007, 1,   "LogicLibrary.NewBossLogic", "UpdateSecretBossData"},
    {2007, 2,   "LogicLibrary.NewBossLogic", "UpdateSecretBossLeftPanelData"},
    {2007, 3,   "LogicLibrary.NewBossLogic", "UpdateSecretBossLeftPanelSingleBossData"},
    {2008, 1,   "LogicLibrary.GuideManagerLogic", "UpdateGuideStateDic"},
    {2009, 1,   "CommonReplies", "SetServerTime"},
    {2009, 3,   "CommonReplies", "TellKillRecord"},
    {2009, 4,   "CommonReplies", "SetMaxLevel"},
    {2009, 5,   "CommonReplies", "SetServerDay"},
    {2009, 6,   "CommonReplies", "KeepFinishedStories"},
    {2009, 7,   "LogicLibrary.ThirdPartSkipAddrPanelLogic", "UpdateThirdPartSkipAddr"},
    {2009, 8,   "CommonReplies", "TellRechargeParam"},
    {2009, 13,  "CommonReplies", "WelcomeNewPlayer"},
    {2009, 14,  "CommonReplies", "OpenServicePanel"},
    {2009, 15,  "CommonReplies", "OfferRecharge"},
    {2009, 16,  "CommonReplies", "ShowRedPackage"},
    {2009, 17,  "LogicLibrary.ChaoJiShiZhuangLogic", "Result_PanelData"},
    {2009, 18,  "LogicLibrary.ChaoJiShiZhuangLogic", "Result_FirstChargePanelData"},
    {2009, 19,  "CommonReplies", "KeepLevelUpCountDown"},
    {2009, 21,  "CommonReplies", "KeepFlyUpCountDown"},
    {2009, 23,  "CommonReplies", "OpenWelfarePanel"},
    {2009, 100, "CommonReplies", "KeepSoulDiscount"},
    {2012, 10,  "LogicLibrary.MountBasePanelLogic", "UpdateMountData"},
    {2012, 11,  "LogicLibrary.MountBasePanelLogic", "UpResultInfo"},
    {2012, 12,  "LogicLibrary.MountBasePanelLogic", "Update_AdvanceOpenInfo"},
    {2012, 13,  "LogicLibrary.MountBasePanelLogic", "Result_AdvanceUpInfo"},
    {2012, 14,  "LogicLibrary.MountBasePanelLogic", "Result_SkillLearnInfo"},
    {2012, 15,  "LogicLibrary.MountBasePanelLogic", "Update_BloodOpenInfo"},
    {2012, 16,  "LogicLibrary.MountBasePanelLogic", "Result_BloodUpInfo"},
    {2012, 17,  "LogicLibrary.MountBasePanelLogic", "Result_BloodBreakInfo"},
    {2012, 18,  "LogicLibrary.MountBasePanelLogic", "Result_BloodSetMainInfo"},
    {2012, 19,  "LogicLibrary.MountBasePanelLogic", "Update_WashOpenInfo"},
    {2012, 20,  "LogicLibrary.MountBasePanelLogic", "Result_WashInfo"},
    {2012, 21,  "LogicLibrary.MountBasePanelLogic", "Result_WashSaveInfo"},
    {2012, 22,  "LogicLibrary.MountBasePanelLogic", "ResultNameInfo"},
    {2012, 23,  "LogicLibrary.MountBasePanelLogic", "ResultCancelSave"},
    {2012, 24,  "LogicLibrary.MountBasePanelLogic", "Result_ExtraRate"},
    {2012, 25,  "LogicLibrary.MountBasePanelLogic", "UpdateAttrElixirPanel"},
    {2012, 26,  "LogicLibrary.MountBasePanelLogic", "UpdateMountTotalPower"},
    {2016, 1,   "LogicLibrary.NewBossLogic", "UpdateMountBossData"},
    {2016, 2,   "LogicLibrary.NewBossLogic", "UpdateMountBossLeftPanelData"},
    {2016, 3,   "LogicLibrary.NewBossLogic", "UpdateMountBossLeftPanelSingleBossData"},
    {2019, 1,   "LogicLibrary.RunBusinessTaskPanelLogic", "FreshPanel"},
    {2019, 2,   "LogicLibrary.RunBusinessTaskPanelLogic", "GetNoticeFreshPanel"},
    {2019, 3,   "LogicLibrary.RunBusinessTaskPanelLogic", "HelpOther"},
    {2019, 4,   "LogicLibrary.RunBusinessTaskPanelLogic", "FreshSeekHelpInfo"},
    {2019, 6,   "LogicLibrary.RunBusinessTaskPanelLogic", "UpdateFinishTaskCount"},
    {2020, 1,   "LogicLibrary.NewBossLogic", "UpdateBossAttentionStateRes"},
    {2020, 2,   "LogicLibrary.NewBossLogic", "UpdateBossAttentionActionRes"},
    {2020, 3,   "LogicLibrary.NewBossLogic", "UpdateBossRefreshNotice"},
    {2023, 1,   "LogicLibrary.NewBossLogic", "UpdatePowerBossData"},
    {2023, 2,   "LogicLibrary.NewBossLogic", "UpadtePowerBossLeftPanelData"},
    {2023, 3,   "LogicLibrary.NewBossLogic", "UpdatePowerBossLeftPanelSingleBossData"},
    {2024, 1,   "LogicLibrary.NewBossLogic", "UpdateWorldBossData"},
    {2024, 2,   "LogicLibrary.NewBossLogic", "UpadteWorldBossLeftPanelData"},
    {2024, 3,   "LogicLibrary.NewBossLogic", "UpdateWorldBossLeftPanelSingleBossData"},
    {2030, 1,   "LogicLibrary.NewBossLogic", "UpdateSupremeBossData"},
    {2030, 2,   "LogicLibrary.NewBossLogic", "UpdateSupremeBossLeftPanelData"},
    {2030, 3,   "LogicLibrary.NewBossLogic", "UpdateSupremeBossLeftPanelSingleBossData"},
    {2032, 1,   "LogicLibrary.GMPanelLogic", "Result_ShopPanelData"},
    {2032, 2,   "LogicLibrary.GMPanelLogic", "Result_BuyShop"},
    {2033, 1,   "LogicLibrary.GMPanelLogic", "Result_FirstChargePanel"},
    {2033, 2,   "LogicLibrary.GMPanelLogic", "Result_FirstChargeBuy"},
    {2034, 1,   "LogicLibrary.GMPanelLogic", "Result_GMMoneyBuyItem"},
    {2034, 2,   "LogicLibrary.GMPanelLogic", "Result_GMMoneyPanel"},
    {2036, 1,   "CommonReplies", "ShowRechargeCard"},
};

// Replies that the scripts hear before the views do, and may keep from them.
static constexpr struct {
    // Both ends belong to the range, so a single talk has its number twice, as in {1, 6, 6}. A
    // window with gaps takes several rows: window 96 has talks 1 to 3 and 5, but not 4, which only
    // the routes table lists. A reply may stand in both tables: 41, 3 is listed here and also
    // leads to TellOfficers. These rows are scanned one by one, so unlike routes they need no
    // order.
    int32_t window, firstTalk, lastTalk;
} viewRoutes[] = {
    {1, 6, 6},
    {13, 4, 4},
    {22, 0, 3},
    {36, 22, 23},
    {41, 0, 1},
    {41, 3, 3},
    {41, 10, 11},
    {77, 1, 2},
    {94, 0, 1},
    {96, 1, 3},
    {96, 5, 5},
    {99, 5, 5},
    {126, 1, 3},
    {2005, 1, 2},
    {2010, 1, 2},
};

// clang-format on

// The panels of the growth systems share their replies, which may come under the number of any of
// these windows.
static int32_t sharedWindow(int32_t window)
{
    // A reply under window 82 is looked up as window 2 and so reaches the same methods. A row
    // entered in routes under one of these five numbers would not be found by the lookup, which
    // asks for window 2 instead. Windows 108 to 110 aren't listed: their methods have the same
    // names, but each of these windows has rows of its own.
    constexpr std::array shared = {3, 4, 82, 111, 112};
    return std::ranges::find(shared, window) == shared.end() ? window : 2;
}

// The sort check and the lookup must order the rows by the same key, so both take it from here.
// Pairs compare by window first and by talk only within one window, so 2, 12 comes before 5, 1.
static constexpr auto windowAndTalk = [](const WindowRoute& route) {
    return std::pair(route.window, route.talk);
};
// A binary search can miss rows in an unsorted table, so a row out of place stops the build. Equal
// neighbours pass, which lets several methods hear one reply, as with 122, 2. Their order among
// themselves isn't checked, though the lookup returns them in just that order.
static_assert(std::ranges::is_sorted(routes, {}, windowAndTalk));

// Returns the rows for the reply in table order, or an empty span if there are none. Rows with the
// same key lie side by side, so the span views a stretch of the constant table and stays valid for
// the whole run. For example, window 82 and talk 0 are sought as 2, 0, which gives the four rows
// of UpdateSystemDate from HorseSystemLogic to TraceSystemLogic. Window 2 and talk 1 give nothing.
std::span<const WindowRoute> WindowRoute::of(int32_t window, int32_t talk)
{
    // The projection applies to the rows only and not to the pair that is sought, so the window
    // has to be mapped before the search.
    return std::ranges::equal_range(routes, std::pair(sharedWindow(window), talk), {},
                                    windowAndTalk);
}

// Gives a view of the constant table, not a copy. Windows 3, 4, 82, 111 and 112 don't appear in
// it, as their replies are filed under window 2, so comparing a raw window number with these rows
// would miss them.
std::span<const WindowRoute> WindowRoute::all()
{
    return routes;
}

// Asks about the window alone, so true doesn't mean that a given talk has a listener: window 2 is
// known, though its talk 1 has no row. Window 22 is known from the views' table only, 82 counts as
// 2, and 6 is in neither table and gives false. The binary search may go by window alone, since
// rows sorted by window and talk are sorted by window too.
bool WindowRoute::knows(int32_t window)
{
    // A window whose replies go to a view counts as known also while its panel is closed and nobody
    // hears them. So scripts don't get them then either.
    return std::ranges::any_of(viewRoutes, [&](const auto& own) { return own.window == window; }) ||
           std::ranges::binary_search(routes, sharedWindow(window), {}, &WindowRoute::window);
}

// The window is compared as it came, without sharedWindow. That makes no difference while
// viewRoutes has no row for window 2 or those that share its replies, but a row added for 2 would
// not cover 82.
bool WindowRoute::isForView(int32_t window, int32_t talk)
{
    return std::ranges::any_of(viewRoutes, [&](const auto& own) {
        // One matching row is enough. For window 41, talk 10 falls within 10 to 11 and gives true,
        // while talk 2 lies between the rows 0 to 1 and 3 to 3 and gives false.
        return own.window == window && own.firstTalk <= talk && talk <= own.lastTalk;
    });
}

// Returns the message type to which this pointer type leads, or null if it isn't a message.
static const protocol::MessageType* messageTypeOf(const std::type_info& pointer)
{
    // Built at the first call and then kept, so later calls cost one hash lookup instead of a walk
    // through the message files. The language runs the initializer of a local static once, even if
    // several threads arrive together.
    static const auto byName = [] {
        // The keys own no text. They point at the names of the type_info objects, which last for
        // the whole run, so the map may outlive the loop that fills it. The characters are hashed
        // and compared, not the addresses, so two type_info objects with equal names lead to the
        // same entry.
        std::unordered_map<std::string_view, const protocol::MessageType*> types;
        // An entry that exists is left alone by emplace, so of two types with the same C++ name
        // the first in file order would stay.
        for (const protocol::MessageFile* file : protocol::messagesFiles())
            for (const protocol::MessageType* type : *file)
                types.emplace(type->info.name(), type);
        return types;
    }();
    // The cast is valid only if the argument describes a pointer type, as the typeid of Message*
    // does; with the typeid of a class it would be undefined behaviour. The type
    // __pointer_type_info belongs to the Itanium C++ ABI, so this function needs a compiler that
    // follows it.
    const auto& itself = static_cast<const abi::__pointer_type_info&>(pointer);
    // The ABI keeps the const of the type behind the pointer in separate flags, not in __pointee.
    // So a pointer to a const message finds the same entry as one to a plain message.
    const auto found = byName.find(itself.__pointee->name());
    return found == byName.end() ? nullptr : found->second;
}

// Looks at the first parameter only, because deliver passes a single argument. Null covers three
// cases: no parameter, a parameter that isn't a reference, and a reference to something that isn't
// a message. Where the first case matters, as in decode, it has to be told apart beforehand.
static const protocol::MessageType* messageTypeOf(const Signature& signature)
{
    // The count is tested before parameter[0] is read, and the kind before the pointer below is
    // dereferenced.
    if (signature.parameters == 0 || signature.parameter[0].kind != Kind::Reference)
        return nullptr;
    return messageTypeOf(*signature.parameter[0].pointer);
}

// Logic objects once got their replies undecoded, and scripts that replace one of their methods
// still expect that. Returns the name of the message for such a method, otherwise an empty text.
// Two classes have always got theirs decoded.
static Text messageForScripts(const Class& type, const Method& method)
{
    // Both classes have rows in routes; the reply 122, 2 even leads to each of them. Without this
    // list their methods would pass the search below and get a message name, as if scripts
    // expected the undecoded payload there. A further class belongs here only if its methods have
    // had decoded messages from the start.
    constexpr std::array<std::string_view, 2> decodedEver = {
        "CommonReplies", "LogicLibrary.VIPPrivilegeCardPanelLogic"};
    // Both names must match in the same row. UpdateSystemDate, for example, is heard by several
    // classes, so the method's name alone wouldn't tell whether the class at hand is among them.
    // Window and talk play no part.
    const auto leadsThere = [&](const WindowRoute& route) {
        return type.name == std::string_view(route.logicClass) &&
               method.name == std::string_view(route.method);
    };
    // A method to which no reply leads gets the empty text as well, even if it takes a message.
    // The table is sorted by number and not by name, so this search goes through its rows one by
    // one, after the short list has been tried.
    if (std::ranges::find(decodedEver, type.name) != decodedEver.end() ||
        std::ranges::none_of(routes, leadsThere))
        return {};
    // The type comes from the signature, as the table has no column for it. So changing the
    // parameter of a method changes this answer and the decoding of its replies together.
    const protocol::MessageType* message = messageTypeOf(*method.signature);
    // A routed method without a message parameter ends up with the empty text too.
    return message ? message->name : "";
}
// Exists for the sake of its initializer. The comma expression first stores messageForScripts in
// the hook and then yields true for the flag, which nothing here reads. The assignment runs during
// static initialization and needs no call from elsewhere, but initializers in other files can't
// count on finding the hook already set.
[[maybe_unused]] static const bool isAsked =
    (engine::FormerNames::messageOf = messageForScripts, true);

// Returns the payload in the form that the method's parameter has, or nothing if there is nothing
// to act on.
static std::optional<Value> decode(const Ref<Stream>& payload, const Signature& signature)
{
    // An empty Value still fills the optional, so deliver goes on to call the method. With
    // std::nullopt here, methods without a parameter would be skipped. The payload isn't looked
    // at, so it may be null or empty.
    if (signature.parameters == 0)
        return Value();
    const protocol::MessageType* type = messageTypeOf(signature);
    // A parameter that isn't a message gets the payload as it came, even if that is null or has no
    // bytes. Decoding it, and dealing with an absent one, is left to the method.
    if (!type)
        return payload;
    // With an optional parameter the call takes place either way, with the decoded message or with
    // an empty Value. Whether the type has required fields doesn't matter here, since
    // decodeOptional turns to decodeReply only if there are bytes.
    if (signature.parameter[0].isOptional)
        return decodeOptional(payload, *type);
    // If there are no bytes, the message type decides. Without required fields, decodeReply hands
    // out a newly created message and the method is called; with required fields it returns null
    // and the method is skipped.
    const Ref<Object> message = decodeReply(payload, *type);
    // The null has to become std::nullopt, because a Value made from a null reference would still
    // fill the optional and count as something to deliver.
    return message ? std::optional<Value>(message) : std::nullopt;
}

// Serves this row only, so a reply with several rows needs one call for each of them, and each
// call decodes the payload anew. The row's window and talk aren't checked against anything here;
// they serve only the text for guard.
void WindowRoute::deliver(const Ref<Stream>& payload) const
{
    // Handed over as a function, so that the text is formatted only if it is asked for and not
    // with each reply.
    const auto context = [this] {
        // The first row gives "window 1, talk 1: WinPanelLogic.UpdateWinPanelInfo". The number is
        // the one in the table, so a reply that came under window 82 appears as window 2.
        return fmt::format("window {}, talk {}: {}.{}", window, talk, logicClass, method);
    };
    // The lookup, the decoding and the call all run inside the function given to guard. A step
    // moved out of it would throw without the context that names the route.
    guard(context, [&] {
        // The local Ref holds the logic object until the call below has returned.
        const Ref<Object> logic = ModelManager::Get(logicClass);
        // The class is taken from the object that was fetched, not from the text in the table. The
        // result is a collection, as the search goes by name alone.
        const auto methods = Registry::methods(Registry::classOf(*logic), method);
        // Has to come before front(), which needs at least one element. The names in the table are
        // plain text to the compiler, so a method that is renamed in its class but not in its row
        // still builds, and the mismatch shows here when a reply arrives.
        if (methods.empty())
            throw NameFault(fmt::format("no method {}.{}", logicClass, method));
        // The condition asks whether the optional is filled, not whether the Value in it is empty.
        // So a method with an optional parameter is called for a reply without bytes, while
        // std::nullopt ends the delivery quietly, without a fault. The first method found by the
        // name decides the form of the argument, but call receives the name and not that entry.
        // One argument is passed in each case, even to a method that takes none, which gets the
        // empty Value from decode.
        if (const auto message = decode(payload, *methods.front().entry->signature))
            Registry::call(*logic, method, std::array{*message});
    });
}
