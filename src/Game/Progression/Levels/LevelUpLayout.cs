/*
 * Lays out the celebration of a new level in one column and plays its intro. The constructor sizes
 * the card list to the window and shrinks the title, the heading and the claim button to nothing.
 * PlayIntroAsync then brings them in around the counting crest and the arriving cards, and
 * LevelUpDialog lets a background tap close it only after that task has ended.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>The new level, what it unlocks, and a button to take its rewards. One after the other comes in.</summary>
sealed class LevelUpLayout : UiNode
{
    const int MaxLanes = 8;

    readonly LevelCrest crest;
    readonly LevelUpRewardsScroller cards;
    readonly Localizer heading;
    readonly UiNode claim;

    public LevelUpLayout(int level, LocalizerParams? islandName, int unlockCount, float windowWidth)
    {
        crest = new(level, new Localizer("levelUp.title"));
        // A window 1000 wide has room for 4 lanes and one 2000 wide for 8. Below the width of one
        // card the result would be 0, which the clamp raises to 1.
        cards = new(unlockCount, maxLanes: Math.Clamp(LevelUpRewardsScroller.LanesWithin(windowWidth), 1, MaxLanes));
        // Without a tray, the third row would end in mid-air.
        if (cards.Scrolls) cards.Insert(0, new Panel { Style = Plates.Tray });
        heading = islandName is null ? new("levelUp.unlocked") : new("levelUp.island", islandName);
        heading.Style = TextStyles.On(Palette.Blue, 33);
        claim = new() { Interactable = false, AlignX = Align.Center, Children = [Claim] };
        foreach (var late in (UiNode[])[crest.Title, heading, claim]) late.Scale = new(0);
        Align = Align.Center;
        Margin = 15;
        Children = [new Column { Spacing = 12, Children = [crest, heading, cards, claim] }];
    }

    public Button Claim { get; } = new()
    {
        Label = new Localizer("levelUp.claim"), Colors = Palette.Orange, MinWidth = 330, Height = 90,
        Components = [Shortcut.MainButton()],
    };

    /// <summary>Ends when the player may go on.</summary>
    public async Task PlayIntroAsync(IReadOnlyList<LevelUpUnlockData> unlocks)
    {
        // Not awaited, so the title grows while the level counts up; the heading likewise overlaps
        // the first cards.
        _ = Pop(crest.Title);
        await crest.CountUpAsync();
        _ = Pop(heading);
        await cards.ShowAsync(unlocks);
        // Set before the last pop, so that the button can be used while it is still growing.
        claim.Interactable = true;
        await Pop(claim);
    }

    static Tween Pop(UiNode node) => Tween.Scale(node, 1, .35f, Ease.OutBack, from: 0);
}
