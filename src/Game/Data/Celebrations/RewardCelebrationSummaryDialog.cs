/*
 * Lists the rewards of a celebration in a dialog with one button, which completes the view with
 * true. OnCreated builds it locked: an active clickBlocker lies over the frame, and the button
 * can't be used. When the list reports that its cards have appeared, a background task lifts both
 * locks. The same blocker decides whether a background tap closes the dialog.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Celebrations;

/// <summary>All rewards of a celebration. They appear one after another, and only then can it be closed.</summary>
sealed class RewardCelebrationSummaryDialog(IReadOnlyList<RewardCelebrationData> rewards) : View<bool>
{
    const int MostLanes = 5;
    const float CardWidth = 222, Gap = 21;

    readonly UiNode clickBlocker = new() { BlocksPointer = true };

    public override bool ClosesOnBackgroundTap => !clickBlocker.Active;

    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        var cell = new CellTemplate<ItemTransaction>(() => new Cell(design));
        var lanes = Math.Min(MostLanes, rewards.Count);
        // The width fits the lanes exactly, with a gap on both sides: 3 rewards give 3 * (222 +
        // 21) + 21 = 750, and 5 or more give 1236.
        var list = new RecyclingList<ItemTransaction>
        {
            Template = _ => cell, Lanes = lanes, Spacing = Gap, Padding = Gap, AppearsOneByOne = true,
            Width = lanes * (CardWidth + Gap) + Gap, Items = [.. rewards.Select(reward => reward.Gain)],
        };
        var close = new Button
        {
            Label = new Localizer("celebration.collect"), Colors = Palette.Orange, MinWidth = 300,
            Components = [Shortcut.MainButton()],
            AlignX = Align.Center, Interactable = false, Action = () => Complete(true),
        };
        Add(new DialogFrame
        {
            MinWidth = 720, Icon = "gift", Title = new Localizer("celebration.all"),
            Children = [new Panel { Style = Plates.Tray, MaxHeight = 630, Children = [list] }, close],
        });
        // Added after the frame so that it lies over it and catches pointer presses on the cards
        // and the button.
        Add(clickBlocker);
        InBackground(async () =>
        {
            await list.Appeared;
            clickBlocker.Active = false;
            close.Interactable = true;
        });
    }

    sealed class Cell : ListCell<ItemTransaction>
    {
        readonly ItemDisplayWithName display;

        public Cell(DesignData design) => display = Add(new ItemDisplayWithName(design));

        protected override void Fill(ItemTransaction item) => display.Setup(item);
    }
}
