/*
 * Shows a difficulty as lit stars and puts padlocks on the locked ones. Difficulties count from 1
 * while the items are indexed from 0, which is why the comparisons below use the index without
 * adding one. The row doesn't store the selected difficulty: a caller passes it in, and a click
 * only reports a level, leaving the stars as they are until a setter is called.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <summary>A row of stars, one for each difficulty. As many shine as the chosen difficulty says.</summary>
public sealed class GuildProjectDifficultyDisplay : Row
{
    readonly GuildProjectDifficultyItem[] items;

    public GuildProjectDifficultyDisplay(float size = 48, int count = GuildProjectType.Difficulties)
    {
        Spacing = size * .08f;
        Align = Align.Center;
        Children = items = [.. Enumerable.Range(0, count).Select(_ => new GuildProjectDifficultyItem(size))];
    }

    public int MaxAvailableDifficulty => items.Length;

    /// <summary>Lets a click on a star tell its difficulty.</summary>
    public void Setup(Action<int> clicked)
    {
        foreach (var (index, item) in items.Index()) item.Setup(index + 1, clicked);
    }

    public void SetSelectedDifficulty(int selected)
    {
        foreach (var (index, item) in items.Index()) item.SetActive(index < selected);
    }

    /// <summary>
    /// Light and padlock are independent. With 5 stars, selected 3 and maxUnlocked 2, stars 1 to 3
    /// shine and stars 3 to 5 carry a padlock.
    /// </summary>
    public void SetDifficultyWithLockedState(int selected, int maxUnlocked)
    {
        SetSelectedDifficulty(selected);
        foreach (var (index, item) in items.Index()) item.Lock(index >= maxUnlocked);
    }

    public void SetLockStateForAll(bool isLocked)
    {
        foreach (var item in items) item.Lock(isLocked);
    }
}

sealed class GuildProjectDifficultyItem : UiNode
{
    readonly IconView star, padlock;

    public GuildProjectDifficultyItem(float size) => Children =
    [
        star = new("star", size),
        padlock = new("lock", size * .5f) { Align = Align.End, Active = false },
    ];

    public void Setup(int level, Action<int> clicked)
    {
        // An existing press area is reused, so a second Setup replaces the action instead of
        // stacking another area on the star.
        var button = Find<PressArea>() ?? Add(new PressArea());
        button.Action = () => clicked(level);
    }

    public void Lock(bool isLocked) => padlock.Active = isLocked;

    public void SetActive(bool isActive)
    {
        star.Tint = isActive ? Tint.None : Tint.Grey;
        star.Opacity = isActive ? 1 : .45f;
    }
}
