using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>The new level, what it unlocks, and a button to take its rewards. One after the other comes in.</summary>
sealed class LevelUpLayout : UiNode
{
    readonly LevelCrest crest = new(new Localizer("levelUp.title"));
    readonly Localizer heading = new("levelUp.unlocked") { Style = TextStyles.On(Palette.Blue, 33) };
    readonly UiNode rewards, claim;
    readonly Confetti confetti = new();
    readonly RecyclingList<LevelUnlock, UnlockCard> cards = new()
    {
        Direction = Axis.Horizontal, Gather = Align.Center, Spacing = 21, Padding = new(60, 15), Height = 330,
        AppearsOneByOne = true,
    };

    public LevelUpLayout(int before, IEnumerable<ItemAmount> gains)
    {
        crest.Show(before);
        rewards = new Row { Gather = Align.Center, Spacing = 24, Children = [.. gains.Select(Reward)] };
        claim = new() { AlignX = Align.Center, Children = [Claim] };
        foreach (var late in (UiNode[])[crest.Title, heading, rewards, claim]) late.Scale = new(0);
        Children =
        [
            new Column { AlignY = Align.Center, Spacing = 24, Children = [crest, heading, cards, rewards, claim] },
            confetti,
        ];
    }

    public Button Claim { get; } = new()
    {
        Label = new Localizer("levelUp.claim"), Colors = Palette.Orange, MinWidth = 330, Height = 90,
    };

    /// <summary>Ends when the player may go on. A long list still shows itself to its end, and returns.</summary>
    public async Task CelebrateAsync(int reached, IReadOnlyList<LevelUnlock> unlocks)
    {
        crest.JumpTo(reached);
        InBackground(confetti.PopAsync);
        _ = Pop(crest.Title, after: .15f);
        await Pop(heading, after: .35f);
        InBackground(() => ShowAsync(unlocks));
        _ = Pop(rewards, after: .5f);
        await Pop(claim, after: .8f);
    }

    async Task ShowAsync(IReadOnlyList<LevelUnlock> unlocks)
    {
        cards.Items = unlocks;
        await cards.Appeared;
        await cards.JumpToAsync(0, seconds: .8f);
    }

    static Tween Pop(UiNode node, float after) => Tween.Scale(node, 1, .35f, Ease.OutBack, from: 0).After(after);

    static Panel Reward(ItemAmount gain) =>
        new() { Style = Plates.Pill, Padding = new(18, 6, 27, 6), Children = [new ItemTransactionDisplay(gain) { ShowsName = false }] };
}
