using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Services;

/// <summary>A place in the game where a video is offered for a reward.</summary>
public sealed record AdvertisementPlacement : IRecord<AdvertisementPlacement>
{
    public static readonly Id<AdvertisementPlacement>
        FishingLure = new(17001),
        FulfillOrder = new(17002),
        SkipOrderTime = new(17003),
        LuckyTreat = new(17004),
        EggHuntHint = new(17005),
        DailyDeal = new(17006),
        HotDeal = new(17007),
        GuildProject = new(17008);

    public Id<AdvertisementPlacement> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>What advert networks and tracking call it.</summary>
    public string PlacementId { get; init; } = "";

    /// <summary>Limits its rewards per day. Null if a timer limits them, or the server pays none.</summary>
    public Id<PlayerActionCounterType>? ActionCounterId { get; init; }
}
