// The commands that tell whether the pets are evenly matched and show their skills, and what a
// frame of their fight costs.

#include <cstdio>
#include <map>
#include <optional>

#include "battle/MpBar.h"
#include "engine/base/Random.h"
#include "engine/dev/Bench.h"
#include "engine/dev/Checks.h"
#include "engine/dev/Script.h"
#include "engine/object/Scene.h"
#include "game/dev/Shortcuts.h"
#include "game/dev/gallery/Sandbox.h"
#include "game/dev/pets/PetBout.h"
#include "tables/collection/PetAnimData.h"
#include "tables/collection/PetTables.h"

namespace game {
namespace {

constexpr double BoutFrame = 1.0 / 60;
constexpr int BoutLevel = 100;
constexpr std::size_t TeamSize = 6;

// Returns at once when the ring is already up. Otherwise the game has to be there before the scene
// can be loaded.
void EnterRing() {
    if (Scene::Name() == "PetRing") return;
    Script::Await(Shortcuts::EnsureGame());
    Scene::Load("PetRing");
    Script::RunFrame();
}

// Of different kinds; without an element, of all.
PetBout::Team DrawTeam(eGrade grade, std::optional<eElemental> element = {}) {
    PetBout::Team team;
    for (const PetSpecData& row : KxSpecData::GetPets()) {
        if (row.grade != grade || row.star > 1 || (element && row.elemental != element)) continue;
        team.push_back(&row);
    }
    // Shuffling all that fit and then cutting gives a random choice without repeats, or a smaller
    // team if too few fit. It draws on the shared Random, so the caller sets the seed first to get
    // the same teams again.
    Random::Shuffle(team);
    team.resize(std::min(team.size(), TeamSize));
    return team;
}

struct WinCount {
    int Wins = 0;
    int Matches = 0;

    void Add(bool hasWon) { Wins += hasWon, ++Matches; }
    double Percent() const { return 100.0 * Wins / std::max(Matches, 1); }
};

// Plays one match to its end and tells whether the first team won, whichever side it stood on: if
// it stood on the right and the left lost, false == false gives true.
bool Beats(const PetBout::Team& one, const PetBout::Team& other, bool isOnTheLeft) {
    const PetBout bout(isOnTheLeft ? one : other, isOnTheLeft ? other : one, BoutLevel);
    bout.Match().Begin();
    while (bout.Match().IsRunning()) Scene::RunFrame(BoutFrame);
    return bout.Match().HasLeftWon() == isOnTheLeft;
}

// False if it misses its aim.
bool TellRate(eGrade grade, const std::string& who, WinCount count, double least, double most) {
    const bool isFair = count.Percent() >= least && count.Percent() <= most;
    std::printf("%s %s %.1f %% of %d%s\n", std::string(ToName(grade)).c_str(), who.c_str(),
                count.Percent(), count.Matches, isFair ? "" : " MISSED");
    return isFair;
}

bool TryKinds(eGrade grade, int matches) {
    std::map<std::string, WinCount> counts;
    for (int seed = 1; seed <= matches; ++seed) {
        Random::SetSeed(seed);
        const PetBout::Team one = DrawTeam(grade), other = DrawTeam(grade);
        const bool hasWon = Beats(one, other, seed % 2);
        // Each pet gets the result of its whole team. One drawn into both teams gets a win and a
        // loss, which pulls its rate towards 50 %.
        for (const PetSpecData* pet : one) counts[pet->pet_key].Add(hasWon);
        for (const PetSpecData* pet : other) counts[pet->pet_key].Add(!hasWon);
    }
    bool isFair = true;
    // Unlike &&, &= does not cut the evaluation short, so the rates after a miss are printed too.
    for (const auto& [key, count] : counts) isFair &= TellRate(grade, key, count, 35, 65);
    return isFair;
}

bool TryElements(eGrade grade, int matches) {
    using enum eElemental;
    bool isFair = true;
    for (const eElemental strong : {fire, water, grass}) {
        for (const eElemental weak : {fire, water, grass}) {
            // The first pet of a drawn team answers for its element, so this grade needs at least
            // one pet of it. The draw uses up random numbers, which changes no match, since the
            // seed is set anew before each.
            if (!DrawTeam(grade, strong)[0]->IsWeakElemental(weak)) continue;
            WinCount count;
            for (int seed = 1; seed <= matches; ++seed) {
                Random::SetSeed(seed);
                const PetBout::Team one = DrawTeam(grade, strong), other = DrawTeam(grade, weak);
                count.Add(Beats(one, other, seed % 2));
            }
            isFair &=
                TellRate(grade, Format("{0}>{1}", ToName(strong), ToName(weak)), count, 55, 90);
        }
    }
    return isFair;
}

void TryMatches(const Commands::Words& words) {
    const int matches = words.empty() ? 1000 : static_cast<int>(Commands::ToNumber(words[0]));
    EnterRing();
    bool isFair = true;
    for (const eGrade grade : {eGrade::a, eGrade::sss}) {
        if (words.size() > 1 && words[1] != ToName(grade)) continue;
        isFair &= TryKinds(grade, matches);
        // Each pair of elements gets a tenth of the matches, 100 of the usual 1,000. A COUNT below
        // 10 leaves none, and 0 % misses the least of 55.
        isFair &= TryElements(grade, matches / 10);
    }
    if (!isFair) throw DataError("the pets are not evenly matched");
}

// The pet casts at once, and everybody else stands still.
Routine ShowSkill(Commands::Words words) {
    // The words come by value because a coroutine outlives the call that starts it, and a
    // reference could dangle after the first co_await.
    const PetSpecData* caster = PetBout::Row(words[0], eGrade::a);
    if (!caster) throw DataError(words[0] + " is no pet");
    const PetSpecData* extra = PetBout::Row("crab", eGrade::sss);
    const PetBout bout({caster, extra}, {extra, extra, extra});
    const Vector3 places[] = {{0.2F, -0.5F}, {1.6F, 0.5F}, {4, -1.5F}};
    for (int slot = 0; slot < 3; ++slot) {
        bout.Right(slot).SetPosition(places[slot]);
        bout.Right(slot).SetPause(true);
    }
    // Just within its reach of the first dummy at x = 0.2: with an atk_distance of 2 it stands at
    // -1.75, which is 1.95 away.
    bout.Left().SetPosition({0.25F - caster->atk_distance, -0.5F});
    bout.Left(1).SetPosition({-5, 2});
    bout.Left(1).SetPause(true);
    bout.Match().Begin();
    bout.Left().GetMpBar().AddMp(caster->need_mp);
    // Leaves the caster a moment to begin before it is paused as well. The bout then lives on for
    // 6 seconds while what the cast set off plays out.
    co_await Seconds(0.2);
    bout.Left().SetPause(true);
    co_await Seconds(6);
}

void StartSkill(const Commands::Words& words) {
    static int shown = 0;
    EnterRing();
    Routines::Stop(shown);
    Script::RunFrame();
    shown = Routines::Start(ShowSkill(words));
}

void MeasurePetMatch() {
    Sandbox::Start(0);
    EnterRing();
    double milliseconds = 0;
    int frames = 0;
    // Fixed seeds give the same fights in each run, so the figures can be compared. Drawing teams
    // and setting up the bout stay outside the measured time.
    for (int seed = 1; seed <= 5; ++seed) {
        Random::SetSeed(seed);
        const PetBout::Team left = DrawTeam(eGrade::sss), right = DrawTeam(eGrade::sss);
        const PetBout bout(left, right, BoutLevel);
        bout.Match().Begin();
        for (; bout.Match().IsRunning(); ++frames) {
            milliseconds += Bench::Milliseconds(1, [] { Scene::RunFrame(BoutFrame); });
        }
    }
    Bench::Report("pet_match_ms", milliseconds / frames);
}

void CheckPetModules(Checks::Faults& faults) {
    for (const PetSpecData* row : KxSpecData::GetPets(eGrade::a)) {
        const PetAnimData& data = row->GetAnimData();
        for (const std::string& name : {data.NormalAttackTemplate, data.Skill1Template}) {
            if (!Templates::Has(name))
                faults.push_back(row->pet_key + " lacks the template " + name);
        }
    }
}

// Registers everything while the constant is initialised. The comma makes the scene's definition
// count as true; after that, each registration is made only if the one before it returned true.
const bool arePetsTried =
    (Scene::Define("PetRing", [] { Templates::Create("PetRing"); }), true) &&
    Commands::Add("pet-matches [COUNT] [GRADE]", "1,000 matches of random pets: who wins too often",
                  &Script::Command<&TryMatches>) &&
    Commands::Add("pet-skill KEY", "lets a pet cast its skill at dummies",
                  &Script::Command<&StartSkill>) &&
    Bench::AddLast("pet_match", &MeasurePetMatch) &&
    Checks::Add(eCheck::Templates, &CheckPetModules);

}  // namespace
}  // namespace game
