/*
 * Draws one fish in the dialog's list and handles a press on it. Fill chooses the look from two
 * sources: the entry itself tells whether the fish is discovered, and the surrounding dialog tells
 * whether it is selected or new. A press goes back to the dialog for a discovered fish, and
 * otherwise only shows a floating hint.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>A fish in the book's list. An undiscovered one is a silhouette, and says how to get to it.</summary>
sealed class FishTabCellView : ListCell<EncyclopediaFishData>
{
    static readonly Tint Silhouette = new(Palette.Ink.Shaded(.1f), Opacity: .3f);

    readonly Panel plate = new() { BlocksPointer = false };
    readonly IconView icon = new(size: 102);
    readonly Localizer name = new() { Grow = 1, MaxLines = 2, AlignY = Align.Center };
    readonly NewBadge badge = new() { AlignX = Align.End, Margin = new(0, -12, -9, 0) };

    public FishTabCellView()
    {
        Height = 111;
        Button.Action = Choose;
        Button.Add(plate);
        Button.Add(new Row { Padding = new(15, 0), Spacing = 9, Children = [icon, name] });
        Button.Add(badge);
        Children = [Button];
    }

    public PressArea Button { get; } = new() { Sound = "tab" };

    /// <summary>
    /// Searched for among the ancestors at each use, so the cell only works inside that dialog.
    /// </summary>
    FishingEncyclopediaDialog Book => FindAbove<FishingEncyclopediaDialog>()!;

    bool IsDiscovered => Item.EncyclopediaParam is not null;

    /// <summary>
    /// The id stays the same when the service replaces an entry with an updated copy; the entry
    /// itself does not.
    /// </summary>
    protected override object IdentityOf(EncyclopediaFishData entry) => entry.Id;

    /// <summary>
    /// Sets each property for both outcomes, because a recycled cell may still carry the look of
    /// another fish.
    /// </summary>
    protected override void Fill(EncyclopediaFishData entry)
    {
        var isSelected = Book.IsFishSelected(entry.Id);
        plate.Style = !IsDiscovered ? Plates.LockedCard : isSelected ? Plates.ChosenCard : Plates.Card;
        icon.Icon = entry.Fish.Icon;
        icon.Tint = IsDiscovered ? Tint.None : Silhouette;
        name.Shows = CreateText(IsDiscovered ? entry.Fish.NameKey() : "encyclopedia.undiscovered");
        name.Style = IsDiscovered ? TextStyles.Heading with { Size = 30 } : TextStyles.Soft;
        // A selected fish loses its badge at once, without waiting for the server to confirm that
        // it was seen.
        badge.Active = !isSelected && Book.IsFishNew(entry.Id);
    }

    void Choose()
    {
        if (IsDiscovered) Book.OnFishClicked(Item.Id);
        else
            Get<IFloatingTextService>().ShowText(
                WindowBounds.Center,
                CreateText(IsInReach() ? "encyclopedia.keepFishing" : "encyclopedia.fartherOut"));
    }

    /// <summary>
    /// With no unlocked territory to check, the fish counts as in reach. Otherwise one shared spawn
    /// point is enough: if it lives at points 4 and 7 and the waters hold 4 and 5, the answer is
    /// true.
    /// </summary>
    bool IsInReach()
    {
        var design = Get<IBalancingDataService>().Current;
        return !Get<IFishingService>().TryGetUnlockedFishingTerritoryReference(out var waters)
            || design.SpawnPointsOf(waters).Any(point => design.LivesAt(Item.Id, point));
    }
}
