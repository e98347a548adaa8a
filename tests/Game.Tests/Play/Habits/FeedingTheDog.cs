using Kestrel.Tidewood.Game.Events.LuckyTreats;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Gives the dog its treats, and lets it dig.</summary>
sealed class FeedingTheDog : IHabit
{
    int visit;

    public bool Act(Islander player)
    {
        var dog = player.Get<ILuckyTreatService>();
        if (!dog.IsDoghouseUnlocked()) return false;
        if (player.Visits == visit) return false;
        visit = player.Visits;
        player.Do(dog.OpenDoghouseDialogAsync);
        var (regular, community) =
            (dog.RegularLuckyTreatResourceBalancingAsset, dog.CommunityLuckyTreatResourceBalancingAsset);
        foreach (var treat in new[] { regular, community })
            if (dog.GetCurrentMaxTreatUsageAmount(treat.Id) is > 0 and var amount)
                return player.Do(() => dog.UseLuckyTreatAsync(treat.Id, amount));
        return false;
    }
}
