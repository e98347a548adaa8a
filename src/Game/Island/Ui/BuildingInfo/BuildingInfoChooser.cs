/*
 * Keeps the index of the current choice and reports it through a callback. Setup must come before
 * any press: it stores the count and the callback and at once chooses the first index, so the
 * owner's table is filled within that call. The chooser knows only numbers, so the callback has to
 * call Show with the icon and the title.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>
/// Two arrows that step through recipes or researches, from the last one round to the first. A single one needs none.
/// </summary>
sealed class BuildingInfoChooser : Row
{
    const float LockedOpacity = .55f;

    readonly Localizer title = new() { Style = TextStyles.Heading, MaxLines = 1 };
    readonly IconView padlock = new("lock", 48);
    readonly Caption caption;
    readonly SignButton left = new(SignShape.Left, Palette.Blue), right = new(SignShape.Right, Palette.Blue);
    Action<int> chosen = _ => { };
    int count, index;

    public BuildingInfoChooser()
    {
        caption = new() { IconSize = 57, Label = title };
        left.Action = () => Choose(index - 1);
        right.Action = () => Choose(index + 1);
        Height = 66;
        Spacing = 18;
        Children =
            [left, new Row { Grow = 1, Gather = Align.Center, Spacing = 12, Children = [caption, padlock] }, right];
    }

    /// <param name="first">-1 begins with the first one.</param>
    public void Setup(int choices, int first, Action<int> show)
    {
        count = choices;
        left.Active = right.Active = choices > 1;
        // Must be stored before Choose, which calls it straight away.
        chosen = show;
        Choose(Math.Max(0, first));
    }

    public void Show(string icon, LocalizerParams text, bool isLocked = false)
    {
        caption.Icon = icon;
        caption.Opacity = isLocked ? LockedOpacity : 1;
        title.Shows = text;
        padlock.Active = isLocked;
    }

    void Choose(int wanted)
    {
        // Adding count keeps the remainder from being negative: with 3 choices, -1 becomes 2 and 3
        // becomes 0. A count of 0 would throw, so Setup needs at least one choice.
        index = (wanted + count) % count;
        chosen(index);
    }
}
