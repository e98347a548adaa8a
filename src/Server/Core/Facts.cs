using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// Something that a player did or got. Each feature declares the facts that it reports. Open quests look at the player
/// again after every fact, so one that no feature names is needed, too.
/// </summary>
abstract record Fact;

/// <summary>A product, reward or purchase was gained.</summary>
sealed record ItemEarned(InventoryItemData Item, long Amount) : Fact;

/// <summary>A price was paid. The amount is positive.</summary>
sealed record ItemSpent(InventoryItemData Item, long Amount) : Fact;

/// <summary>A total changed without earning or spending: a refund, a building's effect, a start item.</summary>
sealed record ItemAdjusted(InventoryItemData Item, long Difference) : Fact;

/// <summary>The player's e-mail login has moved to another player.</summary>
sealed record LoginLost : Fact;

/// <summary>Heard just before the player's rows go.</summary>
sealed record PlayerDeleted : Fact;

/// <summary>
/// Delivers facts to all features, in the order reported and in the step that reported them: what listeners change is
/// kept or undone with it. Delivery waits until the reporter has returned, so nobody sees half a change.
/// </summary>
sealed class Facts(Features features, Ledger ledger)
{
    public void Report(Player player, Fact fact) => ledger.Defer(() =>
    {
        foreach (var feature in features.All)
            feature.OnFact(player, fact);
    });
}
