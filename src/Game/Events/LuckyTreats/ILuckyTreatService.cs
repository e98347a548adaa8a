using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats;

public sealed record LuckyTreatClaimSeenStatusChangedEvent : IGameEvent;

/// <summary>
/// The dog, who digs something up for each treat. Regular treats are claimed for a video, community treats come by
/// letter. Commands answer whether they were done; a refusal is read at the pointer.
/// </summary>
public interface ILuckyTreatService
{
    string DoghouseReference => DoghouseView.Key;
    Id<WorldSlotType> DoghouseWorldSlotId { get; }

    /// <summary>Floats up at the locked doghouse; {0} is the level that opens it.</summary>
    string UnlocksAtLevelKey => "doghouse.locked";

    FeatureUnlockType DoghouseUnlockAsset { get; }
    ResourceType RegularLuckyTreatResourceBalancingAsset { get; }
    ResourceType CommunityLuckyTreatResourceBalancingAsset { get; }

    bool IsDoghouseUnlocked();

    Task OpenDoghouseDialogAsync();

    /// <summary>Claims a regular treat and uses it at once.</summary>
    Task ClaimLuckyTreatAsync();

    /// <summary>Ends when the celebration of the rewards has closed.</summary>
    Task<bool> UseLuckyTreatAsync(Id<ResourceType> treat, int amount);

    /// <summary>Throws if the server refuses the name.</summary>
    Task RenameDogAsync(string dogName);

    string GetDogName();

    /// <param name="timeInSecondsUntilReset">0 unless the day's limit is what forbids it.</param>
    bool CanClaimLuckyTreat(Id<ResourceType> treat, out int timeInSecondsUntilReset);

    /// <summary>Takes waiting community treats into the inventory. Those that come later are used at once.</summary>
    Task ClaimCommunityLuckyTreatInboxMessageIfAvailableAsync();

    bool IsNewLuckyTreatClaimSeen(Id<ResourceType> treat);

    void MarkLuckyTreatClaimAsSeen(Id<ResourceType> treat, bool hasSeen);

    /// <summary>Whether it can be claimed, and the player hasn't seen that yet.</summary>
    bool HasUnseenClaim(Id<ResourceType> treat) => CanClaimLuckyTreat(treat, out _) && !IsNewLuckyTreatClaimSeen(treat);

    bool ShouldShowLuckyTreatBadge();

    /// <summary>How many one press can use.</summary>
    int GetCurrentMaxTreatUsageAmount(Id<ResourceType> treat);

    /// <summary>The icon of the treat that most deserves a look.</summary>
    string GetIndicatorIconReference();

    bool IsCommunityDogTreatFeatureAvailable();
}
