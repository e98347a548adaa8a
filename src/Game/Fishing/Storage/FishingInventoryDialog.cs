/*
 * Lets the player look through the hold and release fish from it. A click in the
 * FishingInventoryDisplay arrives at OfferReleaseAsync as a slot id, which is looked up in the
 * FishingInventory and passed on to a ReleaseFishableDialog. That dialog does the releasing; its
 * answer only decides whether this one closes too. The HUD button opens the dialog with its
 * default settings and shows the fill level above itself.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Fishing.Storage;

/// <summary>The hold. A click on a fish offers to release it.</summary>
public sealed class FishingInventoryDialog : View<bool>
{
    bool isShowingReleaseDialog;

    /// <summary>
    /// When false, the hold stays open after a release, so that several fish can go one after the
    /// other.
    /// </summary>
    public bool ClosesAfterRelease { get; init; } = true;

    protected override void OnCreated() => Add(new DialogFrame
    {
        Icon = "bucket", Title = new Localizer("hold.title"),
        Children =
        [
            new FishingInventoryDisplay { SlotClickedAsync = OfferReleaseAsync },
            new Row
            {
                Spacing = 24, Margin = new(24, 0), MaxWidth = 972,
                Children =
                [
                    new FishingInventoryLimitDisplay(),
                    new Localizer("hold.hint") { Grow = 1, Style = TextStyles.Soft },
                ],
            },
        ],
    });

    async Task OfferReleaseAsync(int slotId)
    {
        // The list remains a source of clicks while the release dialog is awaited, and a second
        // click must not stack another dialog.
        if (isShowingReleaseDialog) return;
        if (!Get<FishingInventory>().TryGetStoredFishableByServerId(slotId, out var slot))
            Log.Error<FishingInventoryDialog>($"Found no stored fishable with id {slotId}");
        // An unknown id has been logged above and stops here. An empty slot is an ordinary click
        // and stops without a log.
        if (slot is null || slot.IsEmpty()) return;

        isShowingReleaseDialog = true;
        try
        {
            if (await Get<IUiStackingService>().AskAsync(new ReleaseFishableDialog(slot)) && ClosesAfterRelease)
                CompleteWithDefault();
        }
        finally
        {
            // Runs also when the dialog throws or the hold completes. Otherwise no fish could be
            // clicked again.
            isShowingReleaseDialog = false;
        }
    }
}

/// <summary>The HUD's button for the hold, which closes again after a release.</summary>
public sealed class OpenAutoClosingFishingInventory : HudButton
{
    public OpenAutoClosingFishingInventory() : base("bucket", "hold.title")
    {
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new FishingInventoryDialog());
        var limit = Add(new FishingInventoryLimitDisplay { AlignY = Align.Start, Margin = new(-30, -60, -30, 0) });
        Add(new OffScreenIndicatorEdgeRectsRegisterer(limit));
    }
}
