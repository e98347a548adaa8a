/*
 * Two widgets that draw an achievement: a row of stars for its level, and a medal with its icon on
 * a coloured plate. Both create their child views once and are filled later through SetLevel or
 * Show, so one instance can be reused for another achievement.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Progression.Achievements;

/// <summary>A star for each level of an achievement; those that are done shine.</summary>
public sealed class AchievementLevelDisplay : Row
{
    static readonly Tint Inactive = Tint.Grey with { Opacity = .45f };

    readonly IconView[] items =
        [.. Enumerable.Range(0, AchievementLevelAdditionalData.MostLevels).Select(_ => new IconView("star", 42))];

    public AchievementLevelDisplay()
    {
        Gather = Align.Center;
        Children = items;
    }

    public void SetLevel(int achievementLevel, int achievementMaxLevel)
    {
        // Each star gets both values anew, so nothing stays from an earlier call. Level 2 of 3
        // gives two shining stars, a grey third, and two that are inactive.
        for (var i = 0; i < items.Length; i++)
        {
            items[i].Active = i < achievementMaxLevel;
            items[i].Tint = i < achievementLevel ? Tint.None : Inactive;
        }
    }
}

/// <summary>An achievement's icon on a disc in the colour of its level.</summary>
public sealed class AchievementMedal : Panel
{
    readonly IconView icon;

    public AchievementMedal(float size)
    {
        (Width, Height) = (size, size);
        Align = Align.Center;
        BlocksPointer = false;
        icon = Add(new IconView(size: size * .64f));
    }

    public void Show(string iconReference, Gradient background)
    {
        icon.Icon = iconReference;
        Style = Plates.Button(background);
    }
}
