/*
 * Builds the fixed arrangement of the piggy bank's sales dialog and exposes the parts that vary as
 * properties. The constructor places those very instances in its rows, columns and panels, so
 * whoever holds the layout changes a part in place and never has to search or rebuild the tree.
 * Timer and LastChance share one slot, as do BuyButton and DisabledBuyButton; the layout adds both
 * of each pair and makes no choice between them.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.PiggyBanks;

/// <summary>Pim beside the pig; below them the way to the milestone and on to the brim, and the price.</summary>
sealed class PiggyBankDialogLayout : DialogFrame
{
    /// <summary>
    /// Property initializers run before this body, so each part already exists when it is placed
    /// here. A part that was created later in the body would have to come before the row or column
    /// that takes it in.
    /// </summary>
    public PiggyBankDialogLayout()
    {
        Icon = PiggyBankPictures.Hungry;
        Title = new Localizer("piggyBank.title");
        var amount = new Row
        {
            Spacing = 9, AlignX = Align.Center, AlignY = Align.End, Children = [new IconView("gem", 66), Amount],
        };
        var stage = new CardStage(new SunRays(450) { Align = Align.Center })
        {
            Width = 510, Height = 510, Padding = 18, Children = [Pig, amount, InfoButton],
        };
        var inside = new Row { Gather = Align.Center, Spacing = 24, Children = [Gems, Rewards] };
        var words = new Column
        {
            Width = 540, Spacing = 18,
            Children =
            [
                new UiNode { Height = 63, Children = [Timer, LastChance] },
                Description,
                new Panel
                {
                    Style = Plates.Tray, Padding = 15,
                    Children = [new Column { Children = [new Localizer("piggyBank.inside"), inside] }],
                },
                new UiNode { Children = [BuyButton, DisabledBuyButton] },
            ],
        };
        // Both bars grow with the same weight between marks of fixed width, so the milestone keeps
        // its place whatever its threshold is. The way is therefore not to scale: each bar stands
        // for its own stretch and needs its own fraction.
        var way = new Row
        {
            Spacing = 9,
            Children =
            [
                FirstBar, Mark(PiggyBankPictures.Fed, Milestone), SecondBar, Mark(PiggyBankPictures.Full, Most),
            ],
        };
        Children =
        [
            new Row { Spacing = 24, Children = [Pim, stage, words] },
            new Panel { Style = Plates.Card, Padding = new(33, 9, 18, 9), Children = [way] },
            new Localizer("spotlight.noMoney") { Style = TextStyles.Soft },
        ];
    }

    public CharacterInstance Pim { get; } = new(Character.Pim, CharacterAppearanceType.FullBody)
    {
        Width = 330, Height = 495, Facing = 1, AlignY = Align.End,
    };

    /// <summary>
    /// Only the size is set here. The picture depends on the fill, so the user of the layout has to
    /// set it.
    /// </summary>
    public IconView Pig { get; } = new(size: 390) { Margin = new(0, 0, 0, 60) };
    public Localizer Amount { get; } = new() { Style = TextStyles.On(Palette.Violet, 60), MaxLines = 1 };
    public Localizer Description { get; } = new() { Style = TextStyles.Heading, Grow = 1 };
    public TimerDisplayHolder Timer { get; } = new() { Align = Align.Center };
    public BonusSticker LastChance { get; } = new() { Align = Align.Center };
    public ItemDisplay Gems { get; } = new();
    public RewardDisplay Rewards { get; } = new(places: 3);
    public ProgressBar FirstBar { get; } = new() { Grow = 1, Height = 42, Colors = Palette.Blue };
    public ProgressBar SecondBar { get; } = new() { Grow = 1, Height = 42, Colors = Palette.Violet };
    public Localizer Milestone { get; } = new() { Style = TextStyles.Number };
    public Localizer Most { get; } = new() { Style = TextStyles.Number };
    public Button BuyButton { get; } = new() { Colors = Palette.Orange, Height = 96 };
    /// <summary>
    /// As tall as BuyButton, so changing one for the other doesn't move what is around them.
    /// </summary>
    public Button DisabledBuyButton { get; } = new() { Colors = Palette.Slate, Height = 96 };

    public Button InfoButton { get; } = new()
    {
        Label = "i", Width = 66, Height = 66, Padding = new(0, 0, 0, 6), AlignX = Align.End, AlignY = Align.Start,
    };

    /// <summary>
    /// Takes the number's node instead of creating one, so that Milestone and Most can still be set
    /// after the tree is built.
    /// </summary>
    static Column Mark(string icon, Localizer number) =>
        new() { Width = 108, Children = [new IconView(icon, 84), number] };
}
