using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>
/// The next step to coins for whoever has spent them all: an order that can be filled, a finished quest, the rent. That
/// is slow, so meanwhile there is wheat to sow, which brings the next orders and the next level.
/// </summary>
/// <param name="price">What the coins are a part of. None of it is sold.</param>
sealed class WayToEarn(GuidanceController guidance, IReadOnlyList<ItemTransaction> price)
{
    readonly WayToSell market = new(guidance, price);
    readonly WayToMake rent = new(guidance, guidance.Design.Recipes["rent"]);
    readonly WayToMake wheat = new(guidance, guidance.Design.Recipes["wheat"], portions: 2);

    /// <param name="reason">What the coins are for.</param>
    public Signpost Next(Advice reason)
    {
        var pay = market.IsReady ? market.Next() : guidance.FindFinishedQuest();
        if (pay.IsThere) return pay.Saying(reason with { Text = "earn" });
        var next = rent.Next(reason);
        if (!next.IsThere) next = wheat.Next(new("meanwhile"));
        return next.IsThere ? next : Signpost.Wait(reason);
    }
}
