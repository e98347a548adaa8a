using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island.Sparks;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>A building as the player sees it, from the first plank to the unveiling and the daily work.</summary>
sealed class BuildingView : SceneObject
{
    public const string Template = "island/building";

    /// <summary>A short tap isn't meant to move anything.</summary>
    const float CrouchDelay = .12f;

    const float LandSeconds = .16f, SecondsForTile = .03f, MostSeconds = .3f;

    readonly ModelObject building = new(), around = new();
    readonly BoxCollider touchable = new() { Layer = IslandLayers.Interactable };
    readonly Effects effects = new();
    readonly Hover hover;
    BuildingLook? shown;

    public BuildingView()
    {
        Body.Add(building);
        Body.Add(around);
        Add(Body);
        Add(touchable);
        Add(effects);
        hover = Add(new Hover(Body), isOn: false);
        Add(new SceneObjectEntityLink());
        Add(new ComponentRegister<BuildingView>(this));
    }

    /// <summary>All that can be lifted off the ground.</summary>
    public SceneObject Body { get; } = new();

    public Appearance Appearance { set => effects.Appearance = value; }

    /// <summary>The point over its roof where signs hang.</summary>
    public float Height { get; private set; }

    public void Lift()
    {
        hover.IsOn = true;
        building.Still = around.Still = false;
    }

    /// <summary>Flies to its place from wherever it is in the air, and comes down with a thud.</summary>
    public void Land(Vector3 place)
    {
        hover.IsOn = false;
        building.Still = around.Still = true;
        var way = WorldPosition - place;
        Body.Position += Vector3.Transform(way, Quaternion.Inverse(Rotation));
        Guard.InBackground(() => LandAsync(LandSeconds + MathF.Min(way.Length() * SecondsForTile, MostSeconds)));
    }

    /// <summary>Gets ready to jump.</summary>
    public void Crouch(float seconds) =>
        Tween.Change(Body, ObjectProperties.Scale, new(1.08f, .82f, 1.08f), seconds - CrouchDelay, Ease.InOutQuad)
            .After(CrouchDelay);

    public void Relax() => Tween.Scale(Body, 1, .35f, Ease.OutBack);

    public void Show(BuildingLook look)
    {
        if (look == shown) return;
        var before = shown;
        shown = look;
        (building.Key, building.Airy, around.Key) = (look.Model, look.IsWorking, look.Around);
        Touch((building.Model?.Bounds ?? Bounds.Nothing).With(around.Model?.Bounds ?? Bounds.Nothing));
        if (before is { } old) Change(old, look);
    }

    void Touch(Bounds bounds)
    {
        if (bounds.IsEmpty) return;
        (touchable.Center, touchable.Size, Height) = (bounds.Center, bounds.Size, bounds.Max.Y);
    }

    /// <summary>A cover flies off with a small celebration; all else settles with a bounce.</summary>
    void Change(BuildingLook before, BuildingLook now)
    {
        if (now.Model == before.Model && now.Around == before.Around) return;
        var isUnveiled = before.Around.StartsWith("cover/", StringComparison.Ordinal) && now.Around == "";
        if (isUnveiled)
        {
            Stage.Root.Add(Bursts.Confetti(WorldPosition + new Vector3(0, Height * .7f, 0)));
            Tween.Scale(Body, 1, .55f, Ease.OutElastic, from: .6f);
        }
        else Tween.PunchScale(Body, new(.07f, -.1f, .07f), .4f, swings: 3);
    }

    async Task LandAsync(float seconds)
    {
        _ = Tween.Turn(Body, Quaternion.Identity, LandSeconds);
        await Tween.Move(Body, default, seconds, Ease.InQuad);
        Stage.Root.Add(Bursts.Dust(WorldPosition));
        Get<IAudioService>().Play("drop", WorldPosition);
        await Tween.PunchScale(Body, new(.1f, -.16f, .1f), .4f, swings: 3);
    }
}
