using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Island.Placing;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

/// <summary>
/// Where somebody's head and words stand: where they are wanted, or else beside all that must stay in sight. If there
/// is no room for the words, they cover as little as can be until they have been read. Then just the head stays.
/// </summary>
sealed class WidgetPlace(UiNode content, UiNode head, UiNode words)
{
    /// <summary>Layout units that a new place has to spare, so that the next small move doesn't end it.</summary>
    const float Spare = 8;

    /// <summary>For which words may cover something, when they are new or the player has asked for them.</summary>
    const double SecondsToRead = 6;

    /// <summary>Of a thing's rectangle, whose corners are empty: words may stay on so little.</summary>
    const float ShareToGraze = .25f;

    /// <summary>For which hidden words stay away, so that they don't come and go with what sways beside them.</summary>
    const double SecondsOfSilence = 2;

    /// <summary>It may ask for a press on any of the island's buttons, so it leaves them free.</summary>
    static readonly Edges BesideHud = new(150, 126, 150, 174);

    /// <summary>
    /// They are gone while the player holds a building. The land around that matters then, so the words go into the
    /// corner opposite the advice on placing.
    /// </summary>
    static readonly Edges BesideAdvice = new(740, 126, 30, 30);

    static readonly (Align X, Align Y)[] Places =
    [
        (Align.Center, Align.End), (Align.Center, Align.Start),
        (Align.Start, Align.End), (Align.End, Align.End), (Align.Start, Align.Start), (Align.End, Align.Start),
        (Align.Start, Align.Center), (Align.End, Align.Center),
    ];

    (Align X, Align Y) wanted;
    Vector2 whole;
    double readUntil, silentUntil, secondsInSight;

    public void Want(WidgetPosition position)
    {
        wanted = (
            position switch
            {
                WidgetPosition.BottomLeft or WidgetPosition.TopLeft => Align.Start,
                WidgetPosition.BottomRight or WidgetPosition.TopRight => Align.End,
                _ => Align.Center,
            },
            position switch
            {
                WidgetPosition.Top or WidgetPosition.TopLeft or WidgetPosition.TopRight => Align.Start,
                WidgetPosition.Center => Align.Center,
                _ => Align.End,
            });
        words.Active = true;
        readUntil = silentUntil = secondsInSight = 0;
        content.Margin = BesideHud;
        (content.AlignX, content.AlignY) = wanted;
    }

    /// <summary>Even where there is no room for them.</summary>
    public void ShowWords()
    {
        words.Active = true;
        readUntil = content.Stage.Loop.Now + SecondsToRead;
    }

    /// <summary>Stays where it is for as long as it covers nothing, or returns to where it is wanted.</summary>
    public void StepAside(UiNode board, float delta)
    {
        secondsInSight += delta;
        if (board.Stage.Loop.Now < readUntil) return;
        var tools = board.Stage.Tools;
        var isPlacing = tools.Get<IBuildingPlacement>().Held.Current is not null;
        var home = isPlacing ? (Align.End, Align.End) : wanted;
        content.Margin = isPlacing ? BesideAdvice : BesideHud;
        var room = tools.Get<UiRoot>().Size - content.Margin.Size;
        var size = content.Measure(room);
        if (words.Active) whole = size;
        var kept = KeptInSight.Find(board);
        foreach (var wish in KeptInSight.FindWishes(board))
        {
            kept.Add(wish);
            if (!Places.Any(place => IsFree(place, whole, Spare))) kept.RemoveAt(kept.Count - 1);
        }
        var now = (content.AlignX, content.AlignY);
        // While a building is carried about, words would come and go.
        var isSettled = words.Active || isPlacing;
        if (isSettled && IsFree(now, size, 0) && (now == home || !IsFree(home, size, Spare))) return;
        if (!words.Active && board.Stage.Loop.Now < silentUntil && IsFree(now, size, 0)) return;
        if (TryPut(whole, hasWords: true)) return;
        if (secondsInSight == 0) (content.AlignX, content.AlignY) = Places.Prepend(home).MinBy(ShareCovered);
        else if (secondsInSight >= SecondsToRead && (!words.Active || ShareCovered(now) > ShareToGraze))
            TryPut(head.Size, hasWords: false);

        bool TryPut(Vector2 needed, bool hasWords)
        {
            foreach (var place in Places.Prepend(home))
            {
                if (!IsFree(place, needed, Spare)) continue;
                if (place == now && hasWords == words.Active) return true;
                if (words.Active && !hasWords) silentUntil = board.Stage.Loop.Now + SecondsOfSilence;
                words.Active = hasWords;
                (content.AlignX, content.AlignY) = place;
                Tween.Scale(content, 1, .3f, Ease.OutBack, from: .8f);
                return true;
            }
            return false;
        }

        bool IsFree((Align X, Align Y) place, Vector2 needed, float spare) =>
            !kept.Any(BoundsAt(place, needed).Grown(spare).Overlaps);

        // Of the thing, or of the words where these are smaller: a panel is as wide as the window.
        float ShareCovered((Align X, Align Y) place) => kept.Max(thing =>
        {
            var covered = BoundsAt(place, whole).Within(thing);
            return covered.Width * covered.Height / MathF.Min(thing.Width * thing.Height, whole.X * whole.Y);
        });

        Rect BoundsAt((Align X, Align Y) place, Vector2 needed) => new(
            new Vector2(content.Margin.Left, content.Margin.Top)
                + (room - needed) * new Vector2(ShareOf(place.X), ShareOf(place.Y))
                + new Vector2(content.Position.X, content.Position.Y),
            needed);
    }

    static float ShareOf(Align align) => align switch { Align.Start => 0, Align.End => 1, _ => .5f };
}
