using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.States;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.Island.Sparks;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;

/// <summary>How stalls, sites and crates look and move on the island.</summary>
static class OrderBoardViews
{
    /// <summary>The turn at which something faces the camera.</summary>
    const float Facing = .6f;

    public static void AddTo(GameSetup game)
    {
        game.Models(SiteModels.AddTo);
        game.Models(VehicleModels.AddTo);
        VehicleModels.AddIconsTo(game.Get<Portraits>());
        game.Get<Portraits>().AddModelIcon("market", SiteModels.Market);
        foreach (var key in (string[])[SiteModels.Market, SiteModels.Customers]) game.View(key, () => Stall(key));
        game.View(SiteModels.Dock, () => Tappable(SiteModels.Dock, new(4, 3, 3.5f), new(0, 1.5f, -.6f)));
        game.View(SiteModels.Airfield, () => Tappable(SiteModels.Airfield, new(10, 1, 13), new(0, .5f, -1)));
        game.View(VehicleModels.Ship, () => new ShipView());
        foreach (var key in VehicleModels.Planes) game.View(key, () => new PlaneView(key));

        var crates = new OrderBoardWorldSlotIdAndAssetRefForPositions();
        foreach (var key in (string[])[crates.OpenAssetReference, crates.RequestedHelpAssetReference])
            game.View(key, () => Crate(key, hasTick: true));
        foreach (var key in (string[])
            [
                crates.FulfilledAssetReference, crates.RewardAssetReference, crates.ProvidedHelpAssetReference,
                crates.FulfilledHelpAssetReference,
            ])
            game.View(key, () => Crate(key, hasTick: false));
    }

    static SceneObject Tappable(string model, Vector3 size, Vector3 center) => new()
    {
        Children = [new ModelObject { Key = model }],
        Components =
        [
            new BoxCollider { Layer = IslandLayers.Interactable, Size = size, Center = center },
            new SceneObjectEntityLink(),
        ],
    };

    static SceneObject Crate(string model, bool hasTick)
    {
        var crate = Tappable(model, new(.9f), new(0, .45f, 0));
        var tick = hasTick ? crate.Add(new CrateTick()) : null;
        crate.Add(new OrderBoardCheckmarkRenderer(tick));
        return crate;
    }

    /// <summary>With each delivery the stall hops, and its cart rolls off and is back for the next.</summary>
    static SceneObject Stall(string model)
    {
        var stall = Tappable(model, new(4, 2.4f, 2.6f), new(0, 1.2f, 0));
        var parked = new Vector3(2.7f, 0, -.6f);
        var cart = stall.Add(new ModelObject
        {
            Key = VehicleModels.Cart, Still = false, Position = parked, Rotation = Coordinates.ToRotation(180),
        });
        var delivery = new Timeline(2.2f)
        {
            Ranges =
            [
                new(nameof(AnimationTimelineState.Idle), 0, .05f, RangeEnd.Freeze),
                new(nameof(AnimationTimelineState.Cooldown), .1f, 1.8f, RangeEnd.Freeze),
            ],
            Tracks =
            [
                Track.Keys(cart, ObjectProperties.Position, new(0, parked), new(.3f, parked),
                    new(1.7f, parked - new Vector3(0, 0, 4), Ease.InQuad), new(1.8f, parked)),
                Track.Keys(cart, ObjectProperties.Scale, new(0, Vector3.One), new(1.3f, Vector3.One),
                    new(1.7f, new(.01f)), new(1.85f, new(.01f)), new(2.15f, Vector3.One, Ease.OutBack)),
                Track.Cue(.15f, () =>
                {
                    Tween.PunchScale(stall.Children[0], new(.07f, -.1f, .07f), .5f, swings: 3);
                    stall.Stage.Root.Add(ParticleBursts.Confetti(stall.WorldPosition + new Vector3(0, 2, 0)));
                }),
            ],
        };
        var player = stall.Add(new TimelinePlayer { Timeline = delivery, Wrap = WrapMode.Loop });
        stall.Add(new AnimationStateBridge(player));
        return stall;
    }

    /// <summary>It faces the camera, however its crate is turned.</summary>
    sealed class CrateTick : SceneObject
    {
        public CrateTick()
        {
            Active = false;
            Position = new(0, .75f, 0);
            Children = [new ModelObject { Key = VehicleModels.Tick }];
        }

        protected override void OnStarted() => Rotation =
            Quaternion.Inverse(Parent!.Rotation) * Quaternion.CreateFromAxisAngle(Vector3.UnitY, Facing);
    }
}
