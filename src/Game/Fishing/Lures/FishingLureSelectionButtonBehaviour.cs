/*
 * A HUD button that mirrors the chosen lure and opens the dialog to change it. It holds no choice
 * of its own: on each event or change of amount it reads the lure from the world and the count
 * from LureInventoryChecker.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Fishing.Lures;

/// <summary>
/// Carries no lure, so the sender must store the choice in the world before sending it.
/// </summary>
public sealed record FishingLureSelectedEvent : IGameEvent;

/// <summary>Shows the chosen lure and how many are left, and opens the choice.</summary>
sealed class FishingLureSelectionButtonBehaviour : HudButton
{
    readonly Localizer amount = new();
    readonly IconView icon = new("", 74) { AlignY = Align.Start };

    public FishingLureSelectionButtonBehaviour() : base("", "lures.button")
    {
        Children = [icon, new Badge(amount) { Margin = new(0, -24, -12, 0) }];
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new FishingLureSelectionDialog { EntryPoint = "Hud" });
    }

    protected override void OnEnabled()
    {
        Listen<FishingLureSelectedEvent>(_ => ShowSelectedLure());
        UntilOff(Get<LureInventoryChecker>().OnChange(ShowSelectedLure));
        // The two subscriptions report changes only, so the first display needs its own call.
        ShowSelectedLure();
    }

    void ShowSelectedLure()
    {
        var design = Get<IBalancingDataService>().Current;
        // For a lure that the design data don't know, the icon and amount shown before stay.
        if (design.FishingLures.Find(Get<Engine.Entities.World>().FishingCost.LureBalancingId) is not { } lure) return;

        icon.Icon = design.Resources[lure.LureId].Icon;
        amount.Shows = Get<LureInventoryChecker>().GetInventoryAmount(lure.Id);
    }
}
