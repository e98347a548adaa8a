/*
 * Lays out the selected building's bar: information and storing on the left, the panel with its
 * title plate in the middle, moving and upgrading on the right. It only places and styles the
 * buttons; BuildingBar sets their actions and decides which are active. Info, Move and Upgrade
 * also bring their own shortcuts.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>A panel at the lower edge, with a plate that names the building and large buttons on both sides.</summary>
sealed class BuildingBarLayout : Row
{
    const float TitleHeight = 66;

    public BuildingBarLayout(Localizer title, UiNode content)
    {
        // The panel starts half a title height down, at 33, and the 66 high plate at 0, so the
        // plate straddles the panel's upper edge. The top padding of 42 keeps the content 9 below
        // the plate.
        var panel = new Panel
        {
            Style = Plates.Dialog, AlignX = Align.Center, Margin = new(0, TitleHeight / 2, 0, 0),
            Padding = new(24, 42, 24, 24), Children = [content],
        };
        var plate = new Panel
        {
            Style = Plates.Button(Palette.Blue), TextStyle = TextStyles.On(Palette.Blue, 34),
            Height = TitleHeight, AlignX = Align.Center, AlignY = Align.Start, Padding = new(36, 3, 36, 9),
            Children = [title],
        };
        // The arrow is a child of the button, so its alignment and negative margins put it over
        // the button's upper right corner.
        Upgrade.Add(CanUpgrade);
        (AlignY, Spacing) = (Align.End, 24);
        Children = [Info, Store, new UiNode { Grow = 1, AlignY = Align.End, Children = [panel, plate] }, Move, Upgrade];
    }

    public HudButton Info { get; } = new("book", "building.info") { Components = [new Shortcut(BuildingInput.Info)] };

    public HudButton Store { get; } = new("box", "building.store");

    public HudButton Move { get; } = new("truck", "building.move") { Components = [new Shortcut(BuildingInput.Move)] };

    public HudButton Upgrade { get; } = new("construction", "building.upgrade", isMain: true)
    {
        Components = [new Shortcut(BuildingInput.Upgrade)],
    };

    /// <summary>A green arrow at the button: only the price is in the way.</summary>
    public UiNode CanUpgrade { get; } = new Panel
    {
        Style = Plates.Alert with { Colors = Palette.Green }, BlocksPointer = false,
        Width = 48, Height = 48, AlignX = Align.End, AlignY = Align.Start, Margin = new(0, -27, -24, 0),
        Children = [new SignView(SignShape.Up, Palette.Green)],
    };
}
