#pragma once

namespace game {

class Workbook;

// What must hold of the design tables, for `--check`. Rewards, stats and texts are asked of the
// game, so its tables must be loaded.
void CheckTables(Workbook& book);

// Its parts.
void CheckTexts(Workbook& book);
void CheckOptions(Workbook& book);
void CheckEquipmentTables(Workbook& book);
void CheckSkillTables(Workbook& book);
void CheckGrowthTables(Workbook& book);
void CheckWorth(Workbook& book);
void CheckGuideTables(Workbook& book);
void CheckCardTables(Workbook& book);
void CheckWardrobeTables(Workbook& book);
void CheckPetTables(Workbook& book);
void CheckSummonTables(Workbook& book);
void CheckStageTables(Workbook& book);
void CheckDungeonTables(Workbook& book);
void CheckEventTables(Workbook& book);
void CheckShopTables(Workbook& book);
void CheckQuestTables(Workbook& book);

}  // namespace game
