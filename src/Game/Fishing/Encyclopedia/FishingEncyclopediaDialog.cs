/*
 * Lets the player pick a fish from a list and read its pages, which lie under a cover until the
 * first choice. OnEnabled takes a snapshot of the entries, fills the list and the cover's count,
 * and scrolls to the first new fish. A press in a list cell arrives at OnFishClicked, which marks
 * the choice, waits for the cover to open, shows the pages and reports the fish as seen. The
 * fields clicked and opening carry the state between overlapping presses.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>A book: every kind of fish on the left, and behind its cover the pages of the chosen one.</summary>
public sealed class FishingEncyclopediaDialog : View<bool>
{
    const float BookHeight = 750, OpeningSeconds = .35f;

    readonly RecyclingList<EncyclopediaFishData, FishTabCellView> fishTabs = new() { Spacing = 12, Padding = 15 };
    /// <summary>
    /// Inactive until OnFishClicked has a fish to show.
    /// </summary>
    readonly FishInfoTabHolder pages = new() { Active = false };
    /// <summary>
    /// The pivot lies in the middle of the left edge, so shrinking the width folds the cover
    /// towards the list like a page around its spine.
    /// </summary>
    readonly BookCover cover = new() { Pivot = new(0, .5f) };
    /// <summary>
    /// Null until the first choice. After that it holds the one opening that all choices wait for,
    /// even when it has long finished.
    /// </summary>
    Task? opening;
    Id<FishableType>? clicked;

    /// <summary>For the gallery: the book lies open already.</summary>
    internal (Id<FishableType> Fish, int Page)? OpensAt { get; init; }

    IFishingEncyclopediaService Encyclopedia => Get<IFishingEncyclopediaService>();

    public bool IsFishSelected(Id<FishableType> fish) => clicked == fish;

    public bool IsFishNew(Id<FishableType> fish) =>
        Encyclopedia.TryGetFishEncyclopediaData(fish, out var entry) && entry.IsNew;

    /// <summary>The first choice opens the cover. Of those made meanwhile, the last counts.</summary>
    public void OnFishClicked(Id<FishableType> fish) => InBackground(async () =>
    {
        if (clicked == fish) return;
        clicked = fish;
        // Redraws the cells now, so that the selection moves while the cover is still opening.
        fishTabs.Refresh();
        // Only the first choice starts the animation; later ones await the same task, and go
        // straight on once it is complete.
        await (opening ??= OpenCoverAsync());
        // Drops choices that were overtaken. If cod is pressed and then sprat before the cover is
        // open, both calls resume here, but clicked is sprat, so the call for cod ends. Nothing is
        // shown either if the dialog has ended meanwhile.
        if (clicked != fish || Ended.IsCompleted) return;
        pages.Active = true;
        pages.SetTabInfo(fish);
        // Comes after the check above, so a fish whose pages were skipped is still new.
        await Encyclopedia.FlagFishEncyclopediaEntryAsSeenAsync(fish);
    });

    protected override void OnCreated() => Add(new DialogFrame
    {
        Icon = "encyclopedia", Title = new Localizer("encyclopedia.title"),
        Children =
        [
            new Row
            {
                Height = BookHeight, Spacing = 9,
                Children =
                [
                    new Panel { Style = Plates.Tray, Width = 420, Children = [fishTabs] },
                    new ScrollBar(fishTabs),
                    new UiNode { Width = 1050, Margin = new(12, 0, 0, 0), Children = [pages, cover] },
                ],
            },
        ],
    });

    protected override void OnEnabled()
    {
        // Must come first: the cover's count and the jump below both read these items.
        fishTabs.Items = [.. Encyclopedia.GetAllFishEncyclopediaData()];
        cover.Show(fishTabs.Items.Count(entry => entry.EncyclopediaParam is not null), fishTabs.Items.Count);
        JumpToNewFish();
        // Refilled cells ask IsFishNew again, which reads the service and not the snapshot, so
        // badges follow the change.
        Listen<FishingEncyclopediaUpdatedEvent>(_ => fishTabs.Refresh());
        if (OpensAt is not var (fish, page)) return;
        // A finished task stands for the opened cover. It has to be set before OnFishClicked,
        // which would otherwise start the animation.
        opening = Task.CompletedTask;
        cover.Active = false;
        OnFishClicked(fish);
        pages.Find<Tabs>()!.Open = page;
    }

    void JumpToNewFish()
    {
        // FindIndex gives -1 when no entry is new, and then the list stays where it is.
        if (fishTabs.Items.ToList().FindIndex(entry => entry.IsNew) is >= 0 and var first)
            InBackground(() => fishTabs.JumpToAsync(first));
    }

    async Task OpenCoverAsync()
    {
        Get<IAudioService>().Play("swish");
        await Tween.Value(
            cover, 1f, 0, OpeningSeconds, width => cover.Scale = new(width, 1, 1), Ease.InQuad).Ended;
        // Reached only when the tween has ended and the width is 0, so the cover vanishes without
        // a jump.
        cover.Active = false;
    }
}

sealed class BookCover : Panel
{
    readonly Localizer found = new() { Style = TextStyles.On(Palette.Blue, 34) };

    public BookCover()
    {
        var leather = new Gradient(Palette.Blue.Bottom, Palette.Blue.Bottom.Shaded(.7f));
        Style = new(leather, 36) { Edge = 12 };
        Children =
        [
            new Panel
            {
                Style = Plates.Hollow with { Colors = leather.Shaded(.75f) },
                Width = 54, AlignX = Align.Start, Margin = new(12, 12, 0, 24),
            },
            new Column
            {
                Gather = Align.Center, Spacing = 18, Padding = new(120, 0, 60, 0),
                Children =
                [
                    new Localizer("encyclopedia.cover") { Style = TextStyles.On(Palette.Blue, 66) },
                    new Panel
                    {
                        Style = new(Palette.Sky, Plates.Round) { Outline = 12, OutlineColor = Palette.Orange.Top },
                        Width = 348, Height = 348, AlignX = Align.Center,
                        Children = [new IconView("fish-goldenSprat", 282)],
                    },
                    found,
                    new Localizer("encyclopedia.choose") { Style = TextStyles.Body with { Color = Palette.Glow } },
                ],
            },
        ];
    }

    /// <summary>
    /// Both numbers go into one localized text, so each language can place them as it needs.
    /// </summary>
    public void Show(int discovered, int all) => found.Shows = CreateText("encyclopedia.found", discovered, all);
}
