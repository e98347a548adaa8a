using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.World;

namespace Kestrel.Tidewood.Game.Fishing.Spawning;

/// <summary>The fish's slot has ended.</summary>
public readonly record struct FishExpiredTag;

/// <summary>Marks the fish whose time is over. One that is on the hook may finish its fight.</summary>
sealed class FishExpirationSystem : GameSystem
{
    Query Swimming => World.With<FishExpirationTimestamp>().Without<FishExpiredTag>().Or<FishHookedTag>();

    protected override void OnCreated() => Require(Swimming);

    protected override void Update(float delta)
    {
        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        foreach (var fish in Swimming)
            if (fish.Get<FishExpirationTimestamp>().Value < now) fish.Set<FishExpiredTag>();
    }
}

[RunsAfter<FishExpirationSystem>]
sealed class HandleExpiredFishSystem : GameSystem
{
    protected override void OnCreated() => Require<FishExpiredTag>();

    protected override void Update(float delta)
    {
        foreach (var fish in World.With<FishExpiredTag>()) fish.Destroy();
        Get<FishRestocker>().GetFishingInfoInBackground();
    }
}

/// <summary>Fish are seen only while the player is fishing.</summary>
[RunsAfter<SpawnFishSystem>]
sealed class HandleFishVisibilitySystem : GameSystem
{
    protected override void OnCreated() => Require<FishTag>();

    protected override void Update(float delta)
    {
        var isHidden = World.AnyFishingMode.IsEmpty;
        foreach (var fish in World.With<FishTag>()) fish.Hide(HideReasons.NotInFishingMode, isHidden);
    }
}
