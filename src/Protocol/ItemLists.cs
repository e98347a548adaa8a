using Google.Protobuf.Collections;

namespace Kestrel.Tidewood.Protocol;

/// <summary>Carries the new totals of the player's items that have changed; 0 = none left.</summary>
public interface IPlayerItems
{
    RepeatedField<ItemParam> Item { get; }
}

/// <summary>Carries all items of the player: what it omits is gone.</summary>
public interface IAllPlayerItems : IPlayerItems;

/// <summary>Carries the new totals of the changed items of the player's guild.</summary>
public interface IGuildItems
{
    RepeatedField<ItemParam> GuildItem { get; }
}

/// <summary>Carries all items of the player's guild.</summary>
public interface IAllGuildItems : IGuildItems;
