/*
 * Looks after the dog once per visit. Act requests the doghouse's state, tries to claim a regular
 * treat by hand if the player has none, and otherwise uses up the treats there are, regular before
 * community. One success ends the call, so the second kind may have to wait for another visit.
 */
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Events.LuckyTreats;
using Kestrel.Tidewood.Game.Events.LuckyTreats.Ui;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Gets the dog its treats, and lets it dig.</summary>
sealed class FeedingTheDog : IHabit
{
    /// <summary>
    /// Starts at 0, so nothing happens on a visit with that number.
    /// </summary>
    int visit;

    public bool Act(Islander player)
    {
        var dog = player.Get<ILuckyTreatService>();
        if (!dog.IsDoghouseUnlocked()) return false;
        if (player.Visits == visit) return false;
        // Noted before the requests, so a failure isn't tried again on the same visit. A locked
        // doghouse returns earlier and leaves it unset.
        visit = player.Visits;
        player.Do(dog.OpenDoghouseDialogAsync);
        var (regular, community) =
            (dog.RegularLuckyTreatResourceBalancingAsset, dog.CommunityLuckyTreatResourceBalancingAsset);
        if (player.Has(regular.Item) == 0 && dog.CanClaimLuckyTreat(regular.Id, out _)
            && player.TryByHand("treat", () => TryClaim(player))) return true;
        // The first kind with an amount above 0 is used in full: with 0 regular and 3 community
        // treats, one request uses the 3.
        foreach (var treat in new[] { regular, community })
            if (dog.GetCurrentMaxTreatUsageAmount(treat.Id) is > 0 and var amount)
                return player.Do(() => dog.UseLuckyTreatAsync(treat.Id, amount));
        return false;
    }

    /// <summary>For a video. The dog eats it at once.</summary>
    static bool TryClaim(Islander player)
    {
        player.Open(new LuckyTreatDialog());
        player.Press(player.See<LuckyTreatDialog>()?.Find<VideoAdvertisementButton>());
        player.WatchVideo();
        // The reward dialog shows that the treat was claimed and eaten, so no count of treats is
        // compared.
        var hasDug = player.See<RewardCelebrationStepDialog>() is not null;
        player.LookUp();
        return hasDug;
    }
}
