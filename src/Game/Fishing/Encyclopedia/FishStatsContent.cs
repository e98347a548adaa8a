/*
 * Shows one fish's catch statistics in a layout that is built once and refilled for each fish. The
 * constructor arranges the widgets held in the fields: a stage with icon, heaviest catch and
 * trophy, and beneath it five FishStatCellView rows. Setup then only writes new values into those
 * same widgets, so whatever differs between fish has to be set there.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>The player's record, and their tallies for this fish.</summary>
sealed class FishStatsContent : AFishEncyclopediaContent
{
    readonly IconView icon = new(size: 174);
    readonly Localizer weight = new() { Style = TextStyles.Number with { Size = 54 } };
    readonly Localizer silver = new() { Style = TextStyles.Number, AlignY = Align.Center };

    readonly FishStatCellView
        caught = new("hook", "encyclopedia.caught"),
        released = new("wave", "encyclopedia.released"),
        lightest = new("feather", "encyclopedia.lightest"),
        missions = new("basket", "encyclopedia.missions"),
        earned = new("sea-silver", "encyclopedia.earned");

    public FishStatsContent()
    {
        var record = new Column
        {
            Gather = Align.Center,
            Children =
            [
                new Localizer("encyclopedia.heaviest"),
                weight,
                new Row { Gather = Align.Center, Spacing = 9, Children = [new IconView("sea-silver", 42), silver] },
            ],
        };
        var trophy = new IconView("trophy", 135);
        var podium = new Row { Gather = Align.Center, Spacing = 60, Children = [icon, record, trophy] };
        Add(new Column
        {
            Spacing = 12,
            Children =
            [
                new Panel { Style = Plates.Stage, Grow = 1, Children = [podium] },
                caught, released, lightest, missions, earned,
            ],
        });
    }

    public override void Setup(EncyclopediaFishData entry)
    {
        // An undiscovered fish has no record. A fresh one takes its place, so the page shows that
        // record's default values instead of failing on null.
        var record = entry.EncyclopediaParam ?? new();
        icon.Icon = entry.Fish.Icon;
        weight.Shows = Grams(record.MaxWeight);
        // The price is worked out from the same MaxWeight that is shown above it, so both lines
        // speak of one catch.
        silver.Shows = entry.Fish.GetSellValueForBaseResource(record.MaxWeight);
        caught.Setup(record.AmountCaught);
        released.Setup(record.AmountReleased);
        lightest.Setup(Grams(record.MinWeight));
        missions.Setup(record.AmountMissionsCompleted);
        earned.Setup(record.TotalFishSilverEarned);
    }
}

sealed class FishStatCellView : Panel
{
    readonly Localizer amount = new() { Style = TextStyles.Number, AlignY = Align.Center };

    public FishStatCellView(string icon, string name)
    {
        // The label takes the spare width of the row, which pushes the amount to the right edge
        // whatever the length of the name.
        var label = new Localizer(name) { Grow = 1, Style = TextStyles.Body with { Align = TextAlign.Left } };
        Style = Plates.Tray;
        Height = 72;
        Padding = new(24, 0, 36, 0);
        Children = [new Row { Spacing = 18, Children = [new IconView(icon, 48), label, amount] }];
    }

    /// <summary>
    /// Plain counts and the weight made by Grams both come in through this one parameter type.
    /// </summary>
    public void Setup(LocalizerParams shown) => amount.Shows = shown;
}
