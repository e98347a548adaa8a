/*
 * Shows a fixed card whose button opens the offerwall and reports a failure as floating text. A
 * spinner runs from the press until the offerwall call and any error text are done.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Services.Offerwall;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui.Cards;

/// <summary>The card behind the gems that leads to the offerwall.</summary>
sealed class OfferwallEntryPointCellView : ListCell<ASingleRewardOfferViewDataEntry>
{
    readonly Button open = new() { Label = new Localizer("shop.offerwall.open") };
    readonly IconView spinner = new("hourglass", 72) { Active = false, AlignY = Align.End };

    public OfferwallEntryPointCellView()
    {
        Width = 345;
        open.ActionAsync = ShowOfferwallAsync;
        Add(new Card
        {
            Children =
            [
                new CardStage(new IconView("gift", 180)) { Grow = 1, Height = null, Children = [spinner] },
                new Localizer("shop.offerwall") { Margin = new(0, 9) },
                open,
            ],
        });
    }

    /// <summary>
    /// The card looks the same for each entry, so there is nothing to fill in.
    /// </summary>
    protected override void Fill(ASingleRewardOfferViewDataEntry entry) { }

    async Task ShowOfferwallAsync()
    {
        // Fetched before the wait, since the cell may no longer exist after it.
        var texts = Get<IFloatingTextService>();
        spinner.Active = true;
        try
        {
            // The error text is attached to the button, so it is shown only if the cell still
            // exists.
            if (!await Get<IOfferwallService>().ShowOfferwallAsync() && Exists)
                await texts.ShowTextAsync(open, LocalizerParams.CreateText("shop.offerwall.error"));
        }
        finally
        {
            // Runs after an exception too, so the spinner can't stay on.
            spinner.Active = false;
        }
    }
}
