using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>The new level in the sun, what it unlocks, and a button to take its rewards.</summary>
sealed class LevelUpLayout : UiNode
{
    const float CardsAfter = .35f, ButtonAfter = 1;

    static readonly PlateStyle
        Ring = new(Palette.Orange, Plates.Round) { Outline = 6, Edge = 6 },
        Disc = new(Palette.Blue, Plates.Round) { Outline = 0, Shadow = 3 };

    readonly Localizer level = new() { Style = TextStyles.On(Palette.Blue, 132) };
    readonly UiNode disc, title, heading, rewards, claim;
    readonly Confetti confetti = new();
    readonly RecyclingList<LevelUnlock, UnlockCard> cards = new()
    {
        Direction = Axis.Horizontal, Gather = Align.Center, Spacing = 21, Padding = new(60, 15), Height = 330, AppearsOneByOne = true,
    };

    public LevelUpLayout(DesignData design, IEnumerable<ItemAmount> gains)
    {
        Children =
        [
            new Column
            {
                AlignY = Align.Center, Spacing = 24,
                Children =
                [
                    new UiNode
                    {
                        Width = 420, Height = 318, AlignX = Align.Center,
                        Children =
                        [
                            new SunRays(1250) { Align = Align.Center },
                            disc = new Panel
                            {
                                Style = Ring, Width = 270, Height = 270, Padding = 15, AlignX = Align.Center, AlignY = Align.Start,
                                Children = [new Panel { Style = Disc }, level],
                            },
                            title = new TitlePlate { AlignY = Align.End, AlignX = Align.Center, Caption = { Label = new Localizer("levelUp.title") } },
                        ],
                    },
                    heading = new Localizer("levelUp.unlocked") { Style = TextStyles.On(Palette.Blue, 33) },
                    cards,
                    rewards = new Row { Gather = Align.Center, Spacing = 24, Children = [.. gains.Select(gain => Reward(design, gain))] },
                    claim = new UiNode { AlignX = Align.Center, Children = [Claim] },
                ],
            },
            confetti,
        ];
    }

    public Button Claim { get; } = new() { Label = new Localizer("levelUp.claim"), Colors = Palette.Orange, MinWidth = 330, Height = 90 };

    public long Level { set => level.Shows = value; }

    /// <summary>Everything but the old level waits for its entrance.</summary>
    public void Prepare()
    {
        foreach (var late in (UiNode[])[title, heading, rewards, claim]) late.Scale = new(0);
    }

    /// <summary>Ends when the player may go on. A long list still shows itself to its end, and returns.</summary>
    public async Task CelebrateAsync(long newLevel, IReadOnlyList<LevelUnlock> unlocks)
    {
        Level = newLevel;
        InBackground(confetti.PopAsync);
        _ = Tween.PunchScale(disc, new(.4f), .7f);
        _ = Pop(title, .15f);
        await Pop(heading, CardsAfter);
        InBackground(() => ShowAsync(unlocks));
        _ = Pop(rewards, ButtonAfter - CardsAfter);
        await Pop(claim, ButtonAfter);
    }

    async Task ShowAsync(IReadOnlyList<LevelUnlock> unlocks)
    {
        cards.Items = unlocks;
        await cards.Appeared;
        await cards.JumpToAsync(0, seconds: .8f);
    }

    static Tween Pop(UiNode node, float delay) => Tween.Scale(node, 1, .35f, Ease.OutBack, from: 0).After(delay);

    static UiNode Reward(DesignData design, ItemAmount gain) => new Panel
    {
        Style = Plates.Pill, Padding = new(18, 6, 27, 6),
        Children = [new Row { Spacing = 9, Children = [new IconView(design.IconOf(design.Items[gain.Item]), 54), new Localizer("bonus.more", gain.Amount) { Style = TextStyles.Number }] }],
    };
}
