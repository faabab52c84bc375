/*
 * Plays a real game with pets in the hero's preset and checks that they appear, follow, are
 * replaced and hide while the stage changes. The slots are filled before the game starts; later
 * changes reach the field through RefreshPet.
 */
#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "game/PlayTest.h"
#include "game/dev/pets/PetBout.h"
#include "playerdata/UserDataEntity.h"
#include "tables/collection/PetTables.h"

namespace game {
namespace {

using FollowerTest = PlayTest;

TEST_F(FollowerTest, PetsOfThePresetFollowTheHeroAndHideBetweenMaps) {
    const int bear = PetBout::Row("bear", eGrade::d)->pet_id;
    PetSlots& slots = KxUserData::Mine().Pets()._equipPetData[0]._petIds;
    // An empty slot and an id without a pet both have to leave their place empty, without moving
    // the bee from the fourth.
    slots = {bear, 0, 987654, PetBout::Row("bee", eGrade::d)->pet_id};
    StartGame();
    const HeroEntity::Pets& pets = KxEntity::GetHeroEntity()->GetPets();
    ASSERT_TRUE(pets[0] && pets[3]);
    EXPECT_FALSE(pets[1] || pets[2]);

    // The hero is held still so that the bee's distance to its place beside him can be measured.
    Hero().SetUpdateLock(true);
    pets[3]->SetPosition({10, 3});
    Run(3);
    EXPECT_LE(Distance(pets[3]->GetPosition(), Hero().GetPosition() + Vector3{0.88F, 0.29F}),
              pets[3]->FollowDistance);
    // Even from where the bee stands, monsters must aim at the hero: pets are no targets.
    for (const Ref<Entity>& monster : KxEntity::GetEnemyList()) {
        EXPECT_EQ(KxEntity::ins->GetTarget(monster.Get(), pets[3]->GetPosition()), &Hero());
    }

    // A better form of the same pet brings its own values.
    const Ref<PetEntity> bee = pets[3];
    const BigInt hp = pets[0]->GetMaxHp();
    slots = {bear + 1};
    HeroView::RefreshPet();
    EXPECT_GT(pets[0]->GetMaxHp(), hp);
    EXPECT_FALSE(pets[3] || bee->GetGameObject().IsActive());

    KxGame::ins->SetStageType(eStageType::Stage);
    Run(1);
    EXPECT_FALSE(pets[0]->GetGameObject().IsActive());
    Run(1);
    EXPECT_TRUE(pets[0]->GetGameObject().IsActive());
}

}  // namespace
}  // namespace game
