/*
 * Keeps copies of guilds and their member lists, keyed by in-date, in a component that lives as
 * long as its scene. A question by in-date goes straight to the copy, which loads itself when
 * needed. A question by name first needs the in-date, from `_indateDic` or through `FindByName`,
 * and then takes the same path.
 */
#include "guild/client/GuildInfoRuntimeData.h"

#include <map>

#include "Prelude.h"
#include "backend/Guilds.h"
#include "core/online/ServerCopy.h"
#include "guild/client/GuildActions.h"

namespace game {
namespace {

// It ends with the scene.
class GuildCache : public Component {
public:
    DESCRIBE(GuildCache);

    static GuildCache& Get() {
        static Ref<GuildCache> cache;
        // When the scene has taken the component away the `Ref` is empty, and a new cache starts
        // without any copies.
        if (!cache) cache = &GameObject::Create("Guilds").GetOrAddComponent<GuildCache>();
        return *cache;
    }

    ServerCopy<GuildInfo>& Info(const std::string& inDate) {
        // An entry is made only for an in-date not seen before; otherwise the existing copy comes
        // back with what it has loaded. The map's nodes do not move, so the reference stays good
        // when other guilds are added.
        return _guildInfoDic
            .try_emplace(
                inDate, [inDate] { return Backend::GetGuild(inDate); },
                [](const BackendReply& reply) { return GuildInfo::Read(reply.Body["guild"]); })
            .first->second;
    }

    ServerCopy<GuildMembers>& Members(const std::string& inDate) {
        return _guildMemberDic
            .try_emplace(
                inDate, [inDate] { return Backend::GetGuildMembers(inDate); },
                [](const BackendReply& reply) { return GuildMembers::Read(reply.Body["rows"]); })
            .first->second;
    }

    std::map<std::string, std::string> _indateDic;  // by name

private:
    std::map<std::string, ServerCopy<GuildInfo>> _guildInfoDic;
    std::map<std::string, ServerCopy<GuildMembers>> _guildMemberDic;
};

COMPONENT(GuildCache);

// `name` is taken by value: the routine goes on after its caller has returned, when a reference
// could be dangling.
Routine FindByName(std::string name, GuildInfoRuntimeData::OnInfo callback) {
    const BackendReply reply = co_await Backend::GetGuildInDate(name);
    const std::string inDate = reply.Body["guildInDate"]["S"].ToText();
    // Nothing is remembered for a name without an in-date, so the next question goes to the
    // service again.
    if (inDate.empty()) {
        callback(nullptr);
        co_return;
    }
    GuildCache::Get()._indateDic[name] = inDate;
    GuildInfoRuntimeData::GetGuildInfoByIndate(inDate, std::move(callback));
}

}  // namespace

namespace GuildInfoRuntimeData {

void GetGuildInfoByIndate(const std::string& guildIndate, OnInfo callback) {
    if (guildIndate.empty()) return callback(nullptr);
    GuildCache::Get().Info(guildIndate).Load(false, std::move(callback));
}

void GetGuildInfoByName(const std::string& guildName, OnInfo callback) {
    const auto& known = GuildCache::Get()._indateDic;
    const auto found = known.find(guildName);
    if (found == known.end())
        return GuildActions::Start(FindByName(guildName, std::move(callback)));
    // A remembered in-date saves the search by name. If its guild cannot be read the entry goes,
    // and the next question searches anew.
    GetGuildInfoByIndate(found->second, [=](const GuildInfo* guild) {
        if (!guild) GuildCache::Get()._indateDic.erase(guildName);  // the name may be another's now
        callback(guild);
    });
}

void GetGuildMemberInfo(const std::string& guildIndate, bool isForce, OnMembers callback) {
    if (guildIndate.empty()) return callback(nullptr);
    GuildCache::Get().Members(guildIndate).Load(isForce, std::move(callback));
}

const GuildMembers* GetKnownMembers(const std::string& guildIndate) {
    // For a guild not seen before this adds an entry that holds no members yet.
    return GuildCache::Get().Members(guildIndate).Get();
}

}  // namespace GuildInfoRuntimeData
}  // namespace game
