/*
 * Lets the villagers of a guild come, stay and talk as the player looks on. Nothing runs in
 * between: KeepCompany works out from their visits what has happened since the last call, makes up
 * for it with requests and lines dated back, and returns the moment at which there will be
 * something new. The Guest carries the state from one call to the next. TalkBefore fills in the
 * daily lines of the last day alone, without replies or reactions.
 */
#include "villagers/guilds/Company.h"

#include <algorithm>
#include <limits>

#include "backend/service/PlayedAccounts.h"
#include "backend/service/Rankings.h"
#include "backend/service/guilds/Chat.h"
#include "backend/service/guilds/Goods.h"
#include "villagers/guilds/Growth.h"
#include "villagers/guilds/Newcomers.h"
#include "villagers/guilds/Talk.h"

namespace game::villagers {
namespace {

using namespace std::chrono_literals;
using std::chrono::days;

constexpr Occasion Morning{"morning", false, true}, Evening{"evening", false, true},
    Week{"week", false, true}, Joined{"joined", false, false}, LevelUp{"level", false, false},
    Welcome{"welcome", true, true}, Stars{"stars", true, true}, Return{"return", true, true},
    Reply{"reply", true, true};

constexpr auto PresentAfterVisit = 3h;
constexpr auto ReplyAfter = 3s;
constexpr days LongAway{3};

// Points to a villager inside the Company that holds the visit, so it must not outlive that.
struct Visit {
    Moment At;
    const Villager* By;
};

// The villagers of one guild and their visits of yesterday, today and tomorrow, in their order.
struct Company {
    Company(Call& call, const std::string& guild) : Villagers(VillagersIn(call, guild)) {
        const Moment today = service::StartOf(0) + days(DayOf(call.Now));
        for (const Villager& villager : Villagers) {
            // Three days, because early in the day the last who came may be from yesterday, and
            // late in the day the next comes tomorrow.
            for (const Moment at : villager.Visits(today - days(1), today + days(2)))
                Visits.push_back({at, &villager});
        }
        std::ranges::stable_sort(Visits, {}, &Visit::At);
        // The index of the first visit after now, and so also the number of those that have
        // happened. One at this very moment counts as happened.
        ToCome = std::ranges::upper_bound(Visits, call.Now, {}, &Visit::At) - Visits.begin();
    }

    const std::vector<Villager> Villagers;
    std::vector<Visit> Visits;
    std::size_t ToCome;
};

// Somebody is always there: the last who came waits for the next.
void BePresent(Call& call, const std::string& guild, const Company& company, Moment since) {
    for (std::size_t i = 0; i < company.ToCome; ++i) {
        const Visit& visit = company.Visits[i];
        Moment end = visit.At + PresentAfterVisit;
        // After visits at 10:00 and 15:00 the first villager stays until 15:00; if the second
        // comes at 11:00, the first still stays until 13:00, so the two overlap.
        if (i + 1 < company.Visits.size()) end = std::max(end, company.Visits[i + 1].At);
        // Left out are visits up to the last call, which was the time to report them, and those
        // that are over by now.
        if (visit.At <= since || end <= call.Now) continue;
        // The request is dated so that the presence it gives runs out just at the end of the stay.
        // The highest possible line number asks for no old lines.
        service::RequestAs(call, visit.By->Account, end - service::PresenceLasts, "chat.listen",
                           JsonValue::Object({{"channel", guild},
                                              {"after", std::numeric_limits<std::int64_t>::max()},
                                              {"avatar", "default"}}));
    }
}

// Who speaks follows from the day, whoever else comes or goes.
void AddDailyLine(const Company& company, std::int64_t day, std::chrono::hours first,
                  std::chrono::hours end, const Occasion& occasion, std::vector<Cue>& cues) {
    const Moment start = service::StartOf(0) + days(day);
    const Visit* speaker = nullptr;
    std::uint64_t highest = 0;
    for (const Visit& visit : company.Visits) {
        const std::uint64_t draw = visit.By->Chances(eChance::Lines, day).Next();
        // The hours count from the start of the server day, and the end is not part of the span.
        // The highest draw wins, so a newcomer changes the speaker only if his own draw is at
        // least as high.
        if (visit.At < start + first || visit.At >= start + end || draw < highest) continue;
        speaker = &visit;
        highest = draw;
    }
    if (speaker) cues.push_back({speaker->At, speaker->By->Account, occasion});
}

std::vector<Cue> DailyLines(const Company& company, Moment now) {
    std::vector<Cue> cues;
    // Yesterday is included because the callers look back over a whole day. Some cues may still
    // lie ahead, and the callers must drop those.
    for (const std::int64_t day : {DayOf(now) - 1, DayOf(now)}) {
        AddDailyLine(company, day, 1h, 6h, Morning, cues);  // from 06:00
        // Once in seven days, from 11:00 to 18:00, between the spans of morning and evening.
        if (day % 7 == 0) AddDailyLine(company, day, 6h, 13h, Week, cues);
        AddDailyLine(company, day, 13h, 19h, Evening, cues);
    }
    return cues;
}

// To the player's first typed line of each day.
void AddReplies(Call& call, const std::string& guild, const std::string& speaker,
                std::vector<Cue>& cues) {
    constexpr std::string_view TimeTag = "<write_date=";
    // In the order of their ids, since the loop needs the first line of a day before the others.
    const JsonValue lines = call.Db.All(
        "SELECT text FROM chatLines WHERE guild = ? AND sender = ? AND text LIKE '<indate=%' "
        "ORDER BY id",
        {guild, call.Player});
    std::int64_t lastDay = 0;
    for (const JsonValue& line : lines.Elements()) {
        const std::string text = line["text"].ToText();
        const std::size_t begin = text.find(TimeTag) + TimeTag.size();
        // The date in the tag is in the server's zone, so the zone is taken off to get a moment.
        const Moment at =
            ToMoment(text.substr(begin, text.find('>', begin) - begin)) - service::ServerZone;
        // With lines on days 5, 5 and 6, the first and the third get a reply.
        if (DayOf(at) > lastDay) cues.push_back({at + ReplyAfter, speaker, Reply});
        lastDay = DayOf(at);
    }
}

// Compares in-dates as text, which works because their order as text is that of time. It keeps a
// villager from having spoken before he joined.
bool WasThere(Call& call, const Cue& cue) {
    return !call.Db
                .First("SELECT 1 FROM guildMembers WHERE player = ? AND inDate <= ?",
                       {cue.Speaker, service::ToInDate(cue.At)})
                .IsNull();
}

// To what has happened since he was met.
void AddReactions(Call& call, const service::Seat& seat, const std::string& speaker, Guest& guest,
                  std::vector<Cue>& cues) {
    const JsonValue guild = call.Db.First(
        "SELECT level, (SELECT max(inDate) FROM guildMembers WHERE guild = ?1) AS "
        "newest FROM guilds WHERE inDate = ?1",
        {seat.Guild});
    const std::int64_t level = guild["level"].ToWhole();
    // In a guild that is new to the guest there is nothing to compare with, so a welcome is all he
    // gets, and none if he is its master.
    if (guest.Guild != seat.Guild) {
        const bool hasFounded = seat.Position == service::ePosition::Master;
        if (!hasFounded) cues.push_back({call.Now, speaker, Welcome});
    } else {
        // The join with villagers leaves out the player's own entry. The latest newcomer speaks
        // for himself, and others who joined in the same span are passed over.
        const JsonValue newcomer = call.Db.First(
            "SELECT owner FROM guildMembers AS m JOIN villagers ON owner = player WHERE guild = ? "
            "AND m.inDate > ? ORDER BY m.inDate DESC",
            {seat.Guild, guest.Newest});
        if (!newcomer.IsNull()) cues.push_back({call.Now, newcomer["owner"].ToText(), Joined});
        if (level > guest.Level) cues.push_back({call.Now, speaker, LevelUp});
        if (call.Now - guest.MetAt >= LongAway) cues.push_back({call.Now, speaker, Return});
    }
    const JsonValue star = call.Db.First(
        "SELECT updatedAt FROM guildGoods WHERE guild = ? AND kind = ? AND week = ? AND giver = ?",
        {seat.Guild, service::StarGoods, service::WeekOf(call.Now), call.Player});
    // The query finds this week's gift; the check of the day lets it count only on the day it was
    // given.
    if (!star.IsNull() && DayOf(ToMoment(star["updatedAt"].ToText())) == DayOf(call.Now))
        cues.push_back({call.Now, speaker, Stars});
    // Comes last, since the comparisons above need the state from the last meeting.
    guest = {seat.Guild, guild["newest"].ToText(), level, call.Now};
}

}  // namespace

Moment KeepCompany(Call& call, const service::Seat& seat, Guest& guest) {
    const Company company(call, seat.Guild);
    Moment next =
        company.ToCome < company.Visits.size() ? company.Visits[company.ToCome].At : Never;
    const Moment aDayAgo = call.Now - days(1);
    // Goes back to the last meeting but never beyond a day, so a long absence does not bring a
    // flood of old lines.
    const Moment since = guest.Guild == seat.Guild ? std::max(guest.MetAt, aDayAgo) : aDayAgo;
    BePresent(call, seat.Guild, company, since);
    // With nobody there yet, no one can speak. The guest stays as he was, so the reactions wait
    // for a later call.
    if (company.ToCome == 0) return next;

    const std::string& speaker = company.Visits[company.ToCome - 1].By->Account;
    std::vector<Cue> cues = DailyLines(company, call.Now);
    AddReplies(call, seat.Guild, speaker, cues);
    // Besides dropping cues this also looks ahead: one that is still to come moves the returned
    // moment forward, so that the next call is not too late for it.
    std::erase_if(cues, [&](const Cue& cue) {
        if (cue.At > call.Now) next = std::min(next, cue.At);
        return cue.At <= since || cue.At > call.Now || !WasThere(call, cue);
    });
    // Added after the filter, which would drop a reaction when the last meeting was at this same
    // moment.
    AddReactions(call, seat, speaker, guest, cues);
    Say(call, seat.Guild, std::move(cues));
    return next;
}

void TalkBefore(Call& call, const std::string& guild) {
    std::vector<Cue> cues = DailyLines(Company(call, guild), call.Now);
    // Keeps the last 24 hours up to and including now.
    std::erase_if(
        cues, [&](const Cue& cue) { return cue.At <= call.Now - days(1) || cue.At > call.Now; });
    Say(call, guild, std::move(cues));
}

}  // namespace game::villagers
