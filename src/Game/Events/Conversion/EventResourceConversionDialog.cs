/*
 * Shows what leftover event goods were exchanged for. The pairs in the letter are grouped by what
 * was given, and each group becomes a cell with the input above an arrow and its outputs below.
 * Under the tray stands the total of the letter's attachments. The button completes the dialog
 * with true and claims nothing itself, so claiming is left to whoever opened it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Conversion;

/// <summary>What the goods of an event have turned into, and what that comes to.</summary>
sealed class EventResourceConversionDialog(
    InboxMessageEventResourceConversionBodyParam body, IReadOnlyList<ItemParam> attachments) : GiftDialog
{
    /// <summary>
    /// Up to three pairs in the letter are laid out in a plain row, four or more in a scrolling
    /// list.
    /// </summary>
    const int MinConversionsForScroller = 4;
    const float Rim = 21, Gap = 15;

    /// <summary>What has brought several things is shown once.</summary>
    readonly IReadOnlyList<Conversion> conversions =
        [.. body.Conversion.GroupBy(pair => pair.Input.ToItemTransaction(), pair => pair.Output.ToItemTransaction())
            .Select(same => new Conversion(same.Key, [.. same]))];

    protected override void OnCreated()
    {
        // If the design data lack the event, type is null. The dialog then opens without an icon
        // and under a general title, so the goods can still be collected.
        var type = Get<IBalancingDataService>().Current.Events.Find(new(body.BalancingId));
        var total = new RewardDisplay(places: attachments.Count);
        total.ShowRewards(attachments);
        Add(new DialogFrame
        {
            Icon = type?.Icon ?? "", MinWidth = 900, Title = new Localizer(type?.NameKey() ?? "conversion.title"),
            Children =
            [
                new Localizer("conversion.text"),
                new Panel
                {
                    Style = Plates.Tray, Height = ConversionCellView.Tallness + 2 * Rim,
                    Active = conversions.Count > 0, Children = [Conversions()],
                },
                total,
                new Button
                {
                    Label = new Localizer("ladder.collect"), Colors = Palette.Green, MinWidth = 330,
                    AlignX = Align.Center, Action = () => Complete(true), Components = [Shortcut.MainButton()],
                },
            ],
        });
    }

    /// <summary>
    /// Both layouts draw the same cells with the same spacing. The row builds them all at once,
    /// while the list is given the conversions and fills its cells itself.
    /// </summary>
    UiNode Conversions() => body.Conversion.Count < MinConversionsForScroller
        ? new Row
        {
            Spacing = Gap, Padding = Rim, Gather = Align.Center,
            Children = [.. conversions.Select(each => new ConversionCellView { Conversion = each })],
        }
        : new RecyclingList<Conversion, ConversionCellView>
        {
            Direction = Axis.Horizontal, Spacing = Gap, Padding = Rim, Gather = Align.Center, Width = 1020,
            Items = conversions,
        };
}

/// <summary>
/// Outputs has at least one entry, because it comes from a group, and keeps the order in which the
/// pairs arrived.
/// </summary>
sealed record Conversion(ItemTransaction Input, IReadOnlyList<ItemTransaction> Outputs);

/// <summary>
/// The cell can be filled in two ways that end in the same method: the row sets Conversion when it
/// creates the cell, and the scrolling list goes through Fill. What depends on the conversion
/// therefore belongs in Fill, and what stays the same belongs in the constructor.
/// </summary>
sealed class ConversionCellView : ListCell<Conversion>
{
    /// <summary>
    /// The dialog derives the height of its tray from this: 312 plus a rim of 21 above and below
    /// makes 354. A taller cell needs no change there.
    /// </summary>
    public const float Tallness = 312;
    const float IconSize = 84;

    readonly ItemDisplay input = new(size: IconSize) { AlignX = Align.Center };
    readonly Row outputs = new() { Spacing = 12, Gather = Align.Center };

    public ConversionCellView()
    {
        (MinWidth, Height) = (168, Tallness);
        var arrow = new SignView(SignShape.Down, Palette.Orange, 42) { AlignX = Align.Center };
        Children = [new Card { Gather = Align.Center, Children = [input, arrow, outputs] }];
    }

    public Conversion Conversion { init => Fill(value); }

    protected override void Fill(Conversion conversion)
    {
        input.Shows = conversion.Input;
        // A cell may be filled again for another conversion. Without this the outputs of the
        // previous one would stay beside the new ones.
        outputs.DestroyChildren();
        foreach (var output in conversion.Outputs) outputs.Add(new ItemDisplay(output, IconSize));
    }
}
