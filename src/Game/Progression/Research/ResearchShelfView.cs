/*
 * Draws one tier as a row of books on a plank, with a lock badge while the tier is closed. An
 * upgrade reaches it in three steps: the begin event marks the shelf foreseen to open, the next
 * Fill plays the unlocking if the data agree, and the end event clears the mark. Cells are reused,
 * so a fill has to reset what an earlier one or an animation left behind.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Research;

/// <summary>One tier of books. A locked one carries a badge that tells what it needs.</summary>
sealed class ResearchShelfView : ListCell<ResearchBookData[]>
{
    public const int SlotsCount = 4;

    static readonly PlateStyle Plank = new(Palette.Wood, 12) { Edge = 6 };

    readonly ResearchBookView[] books;
    readonly Func<Id<ResearchType>, bool> isSelected;
    readonly Localizer need = new();
    readonly Button lockButton;
    bool shouldUnlock;

    public ResearchShelfView(Action<ResearchBookData> onBookPressed, Func<Id<ResearchType>, bool> isSelected)
    {
        this.isSelected = isSelected;
        Height = 240;
        books = [.. Enumerable.Range(0, SlotsCount).Select(_ => new ResearchBookView(onBookPressed))];
        lockButton = new()
        {
            Icon = "lock", Label = need, Colors = Palette.Slate, Height = 66, AlignX = Align.Center, AlignY = Align.End,
        };
        // Reads Item when pressed, so it follows the tier now shown. The first slot speaks for the
        // whole shelf and must hold a book.
        lockButton.ActionAsync = () =>
            ResearchDialogHelper.OnLockPressedAsync(Item[0].Research!, Item[0].CategoryLevel, lockButton);
        Children =
        [
            new Panel { Style = Plank, Height = 39, AlignY = Align.End, Margin = new(0, 9) },
            new Row { Spacing = 12, Margin = new(18, 12, 18, 0), AlignY = Align.Start, Children = books },
            lockButton,
        ];
    }

    protected override void OnEnabled()
    {
        // Index is tested first, so that Item is read only in a cell that has a row. The -1 sent
        // for no tier is meant to match no shelf.
        Listen<ResearchBeginUpgradeEvent>(begun =>
            shouldUnlock = Index >= 0 && begun.UnlockedTierId == Item[0].ShelfTierId);
        Listen<ResearchUpgradedEvent>(_ => shouldUnlock = false);
    }

    /// <summary>
    /// The first book stays the same through an upgrade, although the array of slots is a new one.
    /// </summary>
    protected override object? IdentityOf(ResearchBookData[] slots) => slots[0].Research;

    protected override void Fill(ResearchBookData[] slots)
    {
        foreach (var (book, slot) in books.Zip(slots))
            book.SetData(slot, slot.Research is { } research && isSelected(research.Id));
        // The mark is only a forecast from before the purchase, so the new data must confirm it. A
        // shelf that is still locked just gets its badge updated.
        if (shouldUnlock && !slots[0].IsShelfLocked) PlayUnlock();
        else ShowBadge(slots[0]);
        // Cleared after each fill, so the unlocking plays once.
        shouldUnlock = false;
    }

    void ShowBadge(ResearchBookData first)
    {
        lockButton.Active = first.IsShelfLocked;
        // PlayUnlock fades the button to 0, and the cell may later show a locked tier again.
        lockButton.Opacity = 1;
        if (first is not { IsShelfLocked: true, Research: { } research }) return;
        // A missing player level goes first. Otherwise the badge shows progress: category level 3
        // with 5 required passes 3 and 5 to the text.
        need.Shows = ResearchDialogHelper.MissingPlayerLevel(research, Get<IPlayerFacts>()) is { } level
            ? CreateText("unlock.level", level)
            : CreateText("displays.progress", first.CategoryLevel, research.Requirements?.MinCategoryLevel ?? 0);
    }

    void PlayUnlock()
    {
        Get<IAudioService>().Play("unlock");
        Tween.PunchScale(lockButton, new(.4f), .5f);
        // The fade starts while the punch is still running, and the button is switched off only at
        // its end, so that it stays visible until then.
        Tween.Fade(lockButton, 0, .3f).After(.4f).OnEnd(() => lockButton.Active = false);
        foreach (var book in books.Where(book => book.Active))
            Tween.Tint(book, Tint.None, .6f, from: Tint.Grey).After(.3f);
    }
}
