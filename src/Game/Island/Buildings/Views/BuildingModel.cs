using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.World.Models;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>
/// Shows any model at work or at rest, by what the model brings along: its moving parts run at the pace of the work,
/// its smoke rises meanwhile, and its growth stages follow the timer. A workshop with none of these gets smoke.
/// Small parts and smoke are easy to miss, so cogwheels also turn over every workshop while it works.
/// </summary>
sealed class BuildingModel : SceneObject, IUpdated
{
    /// <summary>How far letters and cogwheels reach over the roof.</summary>
    const float HintHeight = .9f;

    /// <summary>From this distance of the camera on, letters and cogwheels keep their size in the window.</summary>
    const float DistanceToRead = 42;

    readonly ModelObject body = new();
    readonly ModelObject product = new() { Active = false, PartSeconds = 0 };
    readonly ModelObject smoke = new() { Key = "effect/smoke", Active = false };
    readonly ModelObject waiting = new() { Key = "effect/waiting", IsSign = true, Active = false };
    readonly ModelObject working = new() { Key = "effect/working", IsSign = true, Active = false };

    /// <summary>What hovers over the roof.</summary>
    readonly SceneObject hints;

    BuildingLook look;
    string[] stages = [""];
    string[] productStages = [];
    bool needsSmoke, isMirrored;

    public BuildingModel()
    {
        hints = new() { Children = [waiting, working] };
        Children = [body, product, smoke, hints];
    }

    /// <summary>From 0, at rest, to 1, at work.</summary>
    public float Pace
    {
        get;
        set
        {
            field = value;
            ShowPace();
        }
    }

    /// <summary>From 0, bare, to 1, ripe.</summary>
    public float Growth
    {
        get;
        set
        {
            field = value;
            ShowGrowth();
        }
    }

    /// <summary>The room it takes fully grown, without what moves.</summary>
    public Bounds Bounds { get; private set; } = Bounds.Nothing;

    public bool Grows => stages.Length > 1;

    /// <summary>Its models must be in the library.</summary>
    public void Show(BuildingLook newLook, ModelLibrary models)
    {
        if (newLook.Model != look.Model)
        {
            stages = GrowthStages.Of(models, newLook.Model);
            Bounds = Bounds.Nothing;
            foreach (var vertex in models.Get(newLook.Model).Vertices) Bounds = Bounds.With(vertex.Position);
            smoke.Position = waiting.Position = working.Position = Bounds.Center with { Y = Bounds.Max.Y };
        }
        if (newLook.Product != look.Product)
            productStages = newLook.Product == "" ? [] : GrowthStages.Of(models, newLook.Product);
        look = newLook;
        var isOnDemand = look.Work == BuildingWork.OnDemand;
        body.PartSeconds = isOnDemand ? body.PartSeconds ?? 0 : null;
        needsSmoke = isOnDemand && !Grows && models.Get(look.Model).Parts.Count == 0;
        waiting.Active = look.IsWaiting && !Grows; // A bare field says it by itself.
        ShowPace();
        ShowGrowth();
    }

    public void Update(float delta)
    {
        body.PartSeconds += Pace * delta;
        product.PartSeconds += Pace * delta;
        if (!waiting.Active && !working.Active) return;
        var camera = Get<WorldCamera>();
        hints.Active = !Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.SeamlessZoomMode)
            && !AreHintsBehindCounters();
        var size = MathF.Max(1, camera.Distance / DistanceToRead);
        waiting.Scale = working.Scale = new(isMirrored ? -size : size, size, size);
    }

    /// <summary>Letters and cogwheels look the same however the building is turned and mirrored.</summary>
    public void FaceCamera(WorldRotation building)
    {
        isMirrored = building.ShouldMirrorXAxis;
        waiting.Rotation = working.Rotation = isMirrored ? building.Value : Quaternion.Inverse(building.Value);
    }

    /// <summary>There, letters and cogwheels would look like part of the counters.</summary>
    bool AreHintsBehindCounters()
    {
        var reach = new Vector3(0, HintHeight * working.Scale.Y, 0);
        var top = Get<WorldCamera>().ToWindow(working.WorldPosition + reach).Point;
        return top.Y / Get<UiRoot>().Unit < WorldSignSystem.TopBar;
    }

    void ShowPace()
    {
        body.Airy = product.Airy = Pace > 0 || look.Work == BuildingWork.None;
        smoke.Active = Pace > 0 && needsSmoke;
        working.Active = Pace > 0 && look.Work == BuildingWork.OnDemand && !Grows;
    }

    void ShowGrowth()
    {
        body.Key = stages[look.Work == BuildingWork.OnDemand ? GrowthStages.IndexAt(Growth, stages.Length) : ^1];
        if (productStages is not []) product.Key = productStages[GrowthStages.IndexAt(Growth, productStages.Length)];
        product.Active = productStages is not [];
    }
}
