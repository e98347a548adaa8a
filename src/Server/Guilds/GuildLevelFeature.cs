using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>What a guild gains, and the levels that it reaches with that.</summary>
sealed class GuildLevelFeature(DesignData design, GuildRoster roster, GuildRecords records, GuildLog log) : Feature
{
    /// <summary>What a new guild starts with.</summary>
    public void Open(Guild guild)
    {
        guild.Inventory.Adjust(LevelRecord(1)?.Rewards ?? []);
        guild.Inventory.Adjust(design.Guild.GuildEmblemDefaultItem.Select(part => new ItemTransaction(part, 1)));
    }

    public void AddExperience(Guild guild, long amount) => Grant(guild, [new(design.Guild.Experience, amount)]);

    /// <summary>Adds the items, raises the level as far as they reach, and tells all members.</summary>
    public void Grant(Guild guild, IReadOnlyList<ItemTransaction> gains)
    {
        guild.Inventory.Earn(gains);
        var changed = gains.Select(gain => gain.Item).ToList();
        while (LevelRecord(guild.Profile.Level + 1) is { } next && IsReached(guild, next))
        {
            guild.Profile.Level = next.Level;
            guild.Inventory.Earn(next.Rewards);
            changed.AddRange(next.Rewards.Select(reward => reward.Item));
            log.Write(guild, null, GuildLogType.GuildLevelUp, next.Level);
        }
        if (changed.Count == 0)
            return;
        var totals = changed.Distinct().Select(item => new ItemTransaction(item, guild.Inventory.GetAmount(item)));
        roster.Push(guild, new GuildUpdateResponse
        {
            Guild = records.ToParam(guild), GuildItem = { totals.Select(total => total.ToItemParam()) },
        });
    }

    [Command(CommandCode.AddGuildItemsCheat)]
    AddGuildItemsCheatResponse AddItems(Player player, AddGuildItemsCheatRequest request)
    {
        var guild = roster.Require(player);
        Grant(guild, InventoryFeature.CheckAdditions(design, guild.Inventory, request.GuildItem));
        return new();
    }

    GuildLevelType? LevelRecord(int level) => design.GuildLevels.FirstOrDefault(known => known.Level == level);

    static bool IsReached(Guild guild, GuildLevelType level) => (level.Requirements?.CurrentResourceState ?? [])
        .All(needed => guild.Inventory.GetAmount(needed.Item) >= needed.Amount);
}
