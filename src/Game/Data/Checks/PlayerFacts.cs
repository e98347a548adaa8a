using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Data.Checks;

// Features that know more about the player than this one does let their service implement one of these.

public interface IGuildFacts
{
    /// <summary>Null without a guild.</summary>
    long? GuildId { get; }

    int? GuildLevel { get; }

    GuildRoleEnum GuildRole { get; }
}

public interface IFriendshipFacts
{
    /// <summary>Null for a resident whom the player hasn't met.</summary>
    int? FriendshipLevel(Id<NpcType> npc);
}

public interface IGroundFacts
{
    /// <summary>Null for a ground that the player doesn't own.</summary>
    int? GroundLevel(Id<BuildingGroundType> ground);
}

/// <summary>Answers the requirement checks' questions about the player by asking the services.</summary>
sealed class PlayerFacts : GameService, IPlayerFacts
{
    public int Level => Get<IPlayerService>().PlayerLevel.Current;

    public int? ShiftLevel => Get<IPlayerService>().ShiftLevel.Current;

    public int? GuildLevel => Find<IGuildFacts>()?.GuildLevel;

    public GuildRoleEnum GuildRole => Find<IGuildFacts>()?.GuildRole ?? default;

    public long GetAmount(InventoryItemData item) => Get<IPlayerInventoryService>().GetAmount(item);

    public long GetAmount(Id<InventoryGroupType> group) => Get<IPlayerInventoryService>().GetAmount(group);

    public int? FriendshipLevel(Id<NpcType> npc) => Find<IFriendshipFacts>()?.FriendshipLevel(npc);

    public int? GroundLevel(Id<BuildingGroundType> ground) => Find<IGroundFacts>()?.GroundLevel(ground);

    T? Find<T>() where T : class => Stage.Tools.Find<T>();
}
