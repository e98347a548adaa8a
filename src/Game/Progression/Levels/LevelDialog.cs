using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>How far the player is, and what the next level will bring.</summary>
sealed class LevelDialog : View<bool>
{
    LevelLayout layout = null!;

    protected override void OnCreated() => layout = Add(new LevelLayout());

    protected override void OnEnabled() => Watch(Get<IPlayerService>().Level, ShowNext);

    void ShowNext(int level) => layout.Show(level, [.. Get<IBalancingDataService>().Current.UnlocksAt(level + 1)
        .OrderByDescending(unlock => unlock.IsNew)]);
}

sealed class LevelLayout : DialogFrame
{
    readonly Localizer level = new(), next = new() { Style = TextStyles.Heading };
    readonly Panel tray;
    readonly RecyclingList<LevelUnlock, UnlockCard> cards = new()
    {
        Direction = Axis.Horizontal, Gather = Align.Center, Spacing = 21, Padding = 21,
    };

    public LevelLayout()
    {
        (Icon, Title, Width) = ("star", level, 1290);
        Children =
        [
            new PlayerLevelDisplay { AlignX = Align.Center, Interactable = false, IsPelletTarget = false },
            next,
            tray = new Panel { Style = Plates.Tray, Height = 342, Children = [cards] },
            new ScrollBar(cards),
        ];
    }

    public void Show(int reached, IReadOnlyList<LevelUnlock> unlocks)
    {
        level.Shows = LocalizerParams.CreateText("level.title", reached);
        next.Shows = LocalizerParams.CreateText(unlocks.Count > 0 ? "level.next" : "level.last", reached + 1);
        tray.Active = unlocks.Count > 0;
        cards.Items = unlocks;
    }
}
