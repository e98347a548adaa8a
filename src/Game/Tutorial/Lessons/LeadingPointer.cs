using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using System.Numerics;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>
/// One arrow, on a control or in the world. It is apart from all others, which may show something else.
/// </summary>
sealed class LeadingPointer(ITutorialPresentation tutorial, UiRoot window) : IDisposable
{
    /// <summary>Above the ground, where its tip stands.</summary>
    public static readonly Vector3 Tip = new(0, 1.6f, 0);

    /// <summary>Room for a sign that hangs over something else nearby: all but idle buildings may have one.</summary>
    const float SignHeight = .8f;

    Signpost shown;
    IDisposable? onControl;
    Entity inWorld;

    public void PointAt(Signpost signpost)
    {
        // A sign would hide an arrow that stands in the world behind it.
        if (signpost.Thing.Exists && signpost.Thing.TryGet<WorldSign>(out var sign) && sign.Node.IsEnabled)
            signpost = sign.Node;
        if (signpost != shown) Show(signpost);
        if (!inWorld.Exists) return;
        // The player may carry it away, or finish what it was doing.
        inWorld.Set(new WorldPosition(shown.Thing.Get<WorldPosition>().Value + Tip));
        // Signs grow with the text size, and it with them.
        var size = UiRoot.Reference.Y / window.Size.Y;
        inWorld.Set(new TutorialPointerSize(size, shown.Thing.IsIn(BuildingState.Idle) ? 0 : SignHeight));
    }

    public void Dispose() => Show(default);

    void Show(Signpost signpost)
    {
        shown = signpost;
        onControl?.Dispose();
        onControl = null;
        if (inWorld.Exists) inWorld.Destroy();
        if (signpost.Control is { } control) onControl = tutorial.CreateAndShowNonUniqueUiFloatingPointer(control);
        else if (signpost.Thing.Exists)
            inWorld = tutorial.ShowTutorialPointer(signpost.Thing.Get<WorldPosition>().Value + Tip)
                .Set(new TutorialPointerTarget(signpost.Thing));
    }
}
