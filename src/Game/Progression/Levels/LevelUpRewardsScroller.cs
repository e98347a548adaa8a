using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>What a level brings, in one or two rows that are as even as can be. More than that scrolls.</summary>
sealed class LevelUpRewardsScroller : UiNode
{
    const float Gap = 15, Rim = 21;

    /// <summary>Shows the top of a third row, so that the player sees that there is one.</summary>
    const float Peek = 45;

    readonly RecyclingList<LevelUpUnlockData, LevelUpRewardCellView> list;

    public LevelUpRewardsScroller(int count, int maxLanes)
    {
        var lanes = Math.Clamp(count <= maxLanes ? count : (count + 1) / 2, 1, maxLanes);
        var rows = Math.Max(1, (count + lanes - 1) / lanes);
        list = new() { Lanes = lanes, Spacing = Gap, Padding = Rim, AppearsOneByOne = true };
        Width = lanes * (LevelUpRewardCellView.CardWidth + Gap) - Gap + 2 * Rim;
        Height = Math.Min(rows, 2) * (LevelUpRewardCellView.CardHeight + Gap) - Gap + 2 * Rim + (rows > 2 ? Peek : 0);
        AlignX = Align.Center;
        Children = [list];
        Scrolls = rows > 2;
        if (!Scrolls) return;
        Width += Rim;
        list.Margin = new(0, 0, Rim, 0);
        Add(new ScrollBar(list) { AlignX = Align.End, Margin = new(0, Rim, 9, Rim) });
    }

    public bool Scrolls { get; }

    /// <summary>A narrow window gets fewer cards in a row, rather than cards too small to read.</summary>
    public static int LanesWithin(float width) =>
        (int)((width - 4 * Rim) / (LevelUpRewardCellView.CardWidth + Gap));

    /// <summary>
    /// One after the other: by kind, then by name in the player's language. A long list returns to its top afterwards.
    /// </summary>
    public async Task ShowAsync(IEnumerable<LevelUpUnlockData> unlocks)
    {
        var texts = Get<ILocalizationService>();
        list.Items = [.. unlocks.OrderBy(unlock => unlock.Type).ThenBy(Name, StringComparer.Ordinal)];
        await list.Appeared;
        InBackground(() => list.JumpToAsync(0, seconds: .4f));

        string Name(LevelUpUnlockData unlock) => texts.Localize(LocalizerParams.CreateText(unlock.NameKey)).Text;
    }
}
