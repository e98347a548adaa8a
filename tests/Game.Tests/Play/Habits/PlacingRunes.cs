/*
 * Activates one rune per call while the shrine has use for more. Act chooses a rune that is in
 * stock, and TryPlace puts it in by hand; if that fails, the shrine service activates it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression.Runes;
using Kestrel.Tidewood.Game.Progression.Unlocks;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Keeps the shrine lit.</summary>
sealed class PlacingRunes : IHabit
{
    public bool Act(Islander player)
    {
        var shrine = player.Get<IShrineService>();
        if (!player.Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Shrine)
            || shrine.AreAllAllowedRunesActive || !shrine.TryGetAvailableRuneIds(out var runes)) return false;
        // A rune that is active already is passed over, even with more of it in stock.
        var rune = runes.FirstOrDefault(rune => rune.Amount > 0 && !shrine.IsRuneActive(rune.BalancingId));
        if (rune == default) return false;
        return player.TryByHand("rune", () => TryPlace(player, shrine, rune.BalancingId))
            || player.Do(() => shrine.ActivateRuneAsync(rune.BalancingId));
    }

    static bool TryPlace(Islander player, IShrineService shrine, Id<RuneType> rune)
    {
        var before = shrine.GetActiveRunes().Count;
        // Kept in a variable, as the slots are searched for in this very dialog further down.
        var dialog = new ShrineDialog();
        _ = player.Island.Start(() => player.Get<IUiStackingService>().AskAsync(dialog));
        player.Press(player.SeeRow<RuneItemCellView>(cell => cell.Item.AvailableRune.BalancingId == rune)
            ?.Find<Pressable>());
        player.Hand.RunFor(1);
        // Goes through the buttons of the slots in order and takes the first that the hand can
        // reach.
        player.Press(dialog.All<RuneSlot>().SelectMany(slot => slot.All<Button>())
            .FirstOrDefault(player.Hand.IsReachable));
        player.Press(player.See<ActivateRuneConfirmationDialog>()?.All<Button>().LastOrDefault());
        player.Hand.RunFor(1);
        player.LookUp();
        // Compares counts, so 2 active runes before must be at least 3 now.
        return shrine.GetActiveRunes().Count > before;
    }
}
