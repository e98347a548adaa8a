/*
 * Assembles the scene objects and components of one building and offers the calls that change its
 * look. BuildingViewSystem calls Show and Turn, and BuildingScaffoldingSystem calls ShowScaffold
 * and RemoveScaffold. Lift and Land hand the Body to the movement component. Whatever changes the
 * model, the scaffold or the mirroring ends in Measure, which fits the touch area and the roof
 * point to it.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.States;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Sparks;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>A building as the player sees it, from the first plank to the unveiling and the daily work.</summary>
sealed class BuildingView : SceneObject
{
    public const string Template = "island/building";

    /// <summary>Where products pile up, from the front right corner: two side by side, and one on top.</summary>
    static readonly Vector3[] Pile = [new(-.72f, 0, -.2f), new(-.24f, 0, -.2f), new(-.48f, .3f, -.2f)];

    readonly ModelObject scaffold = new();
    readonly SceneObject pile = new() { Children = [.. Pile.Select(place => new SceneObject { Position = place })] };
    readonly BoxCollider touchable = new() { Layer = IslandLayers.Interactable };
    readonly SceneObject roof = new();
    readonly Effects effects = new();
    readonly BuildingMovementAnimationBehaviour movement;
    /// <summary>
    /// Null until the first Show, so that a new view appears without a bounce.
    /// </summary>
    string? shownModel;
    bool isMirrored;

    public BuildingView()
    {
        // Only what is in here gets mirrored. The figure around it is scaled by the call to
        // action, while crouching, landing and unveiling scale Body, so these animations don't
        // overwrite each other.
        var mirrored = new SceneObject { Children = [Model, scaffold, pile] };
        var figure = Body.Add(new SceneObject { Children = [mirrored] });
        // One product track for each place in the pile; both counts come from Pile.
        var work = Add(new TimelinePlayer { Timeline = BuildingTimelines.Work(Model, Pile.Length) });
        work.Wrap = WrapMode.Loop;
        var call = Add(new TimelinePlayer { Timeline = BuildingTimelines.CallToAction(figure), Wrap = WrapMode.None });
        Add(new AnimationStateBridge(work));
        Add(new DynamicAnimationObjectSpawner(work, [.. pile.Children]));
        Add(new CallToActionAnimator(call));
        Add(Body);
        // It rises with the Body but is outside the mirrored part, so Measure has to mirror its
        // center.
        Body.Add(touchable);
        Add(new BoxColliderRegisterer(touchable));
        // The roof belongs to the view and not to Body, so it stays put while the building bobs or
        // bounces.
        Add(new LongTapAnchor(Add(roof)));
        Add(effects);
        // Off until StartAnimation turns it on.
        movement = Add(new BuildingMovementAnimationBehaviour(Body), isOn: false);
        Add(new BuildingSlotAnchors());
        Add(new SceneObjectEntityLink { RotationMirroringTarget = mirrored });
        Add(new ComponentRegister<BuildingView>(this));
    }

    /// <summary>All that can be lifted off the ground.</summary>
    public SceneObject Body { get; } = new();

    public BuildingModel Model { get; } = new();

    public Appearance Appearance { set => effects.Appearance = value; }

    /// <summary>The point over its roof where signs hang.</summary>
    public float Height => roof.Position.Y;

    public void Lift()
    {
        movement.StartAnimation();
        SetStill(false);
    }

    /// <summary>Flies to its place from wherever it is in the air, and comes down with a thud.</summary>
    public void Land(Vector3 place)
    {
        SetStill(true);
        // If the building was not lifted, StopAnimation returns early and there is neither dust
        // nor sound.
        movement.StopAnimation(place, landed: () =>
        {
            // WorldPosition is read at touchdown, not when Land is called, so the view should be
            // at its place by then.
            Stage.Root.Add(ParticleBursts.Dust(WorldPosition));
            Get<IAudioService>().Play("drop", WorldPosition);
        });
    }

    /// <summary>Gets ready to jump.</summary>
    public void Crouch(float seconds) =>
        Tween.Change(Body, ObjectProperties.Scale, new(1.08f, .82f, 1.08f), seconds, Ease.InOutQuad);

    public void Relax() => Tween.Scale(Body, 1, .35f, Ease.OutBack);

    /// <summary>The view turns by itself; this is for what depends on it.</summary>
    public void Turn(WorldRotation rotation)
    {
        Model.FaceCamera(rotation);
        isMirrored = rotation.ShouldMirrorXAxis;
        // Mirroring moves the center of the touch area to the other side.
        Measure();
    }

    public void Show(BuildingLook look, BuildingType type)
    {
        Model.Show(look, Get<ModelLibrary>());
        // The places in Pile count from this corner. A building of 4 by 2 has it at (2, 0, 1), so
        // its first product lies at (1.28, 0, .8). Outskirt buildings use the corner of their
        // model instead, at ground level.
        pile.Position = type.IsOutskirtBuilding
            ? Model.Bounds.Max with { Y = 0 }
            : new Vector3(type.XExtend, 0, type.YExtend) / 2;
        // Bounces only when one model replaces another in an enabled view, as after an upgrade.
        if (shownModel is not null && shownModel != look.Model && IsEnabled)
            Tween.PunchScale(Body, new(.07f, -.1f, .07f), .4f, swings: 3);
        shownModel = look.Model;
        Measure();
    }

    public void ShowScaffold(string model)
    {
        scaffold.Model = model == "" ? null : Get<ModelLibrary>().Get(model);
        Measure();
    }

    /// <summary>Unless it is to go at once, it flies apart with a small celebration.</summary>
    public void RemoveScaffold(bool isImmediate)
    {
        // Also called when no scaffold stands, and then it must not celebrate.
        if (scaffold.Model is not { } model) return;
        // The model was taken out above because this clears it. It also measures again, so Height
        // below is that of the building alone.
        ShowScaffold("");
        if (isImmediate || !IsEnabled) return;
        // A copy flies apart, so the scaffold object is free for the next model, and the bounce of
        // Body doesn't affect the copy.
        var leaving = Add(new ModelObject { Model = model, Still = false });
        Tween.Scale(leaving, 1.5f, .3f);
        Tween.Fade(leaving.Add(new Effects()), 0, .3f).OnEnd(leaving.Destroy);
        Stage.Root.Add(ParticleBursts.Confetti(WorldPosition + new Vector3(0, Height * .7f, 0)));
        Tween.Scale(Body, 1, .55f, Ease.OutElastic, from: .8f);
    }

    void SetStill(bool isStill)
    {
        // Inactive models count too, since smoke or cogwheels may come on while the building is in
        // the air.
        foreach (var model in Body.All<ModelObject>(inactiveToo: true)) model.Still = isStill;
    }

    void Measure()
    {
        var bounds = Model.Bounds.With(scaffold.Model?.Bounds ?? Bounds.Nothing);
        // Before the first Show there may be nothing to measure; the touch area and the roof then
        // keep their values.
        if (bounds.IsEmpty) return;
        // A center at X = .5 moves to -.5; the size is the same either way.
        touchable.Center = isMirrored ? bounds.Center with { X = -bounds.Center.X } : bounds.Center;
        touchable.Size = bounds.Size;
        roof.Position = new(0, bounds.Max.Y, 0);
    }
}
