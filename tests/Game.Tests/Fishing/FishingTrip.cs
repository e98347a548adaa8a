using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Casting;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tests.Fishing;

/// <summary>The ship in open water, ready to cast, with one of the server's fish resting beyond the aim.</summary>
sealed class FishingTrip : IDisposable
{
    public static readonly Vector3 Ship = new(42, -.32f, 84), Aim = Ship + new Vector3(5, 0, 0);

    public FishingTrip(string shadow = "harbourSmall")
    {
        Player.Until(() => World.FishingShip.Exists && !World.With<FishTag>().IsEmpty);
        World.FishingShip.Set(new WorldPosition(Ship));
        Island.Get<IGameCamera>().Place(Ship);

        var slot = Fishing.FishingSlots.Current[0];
        Fishing.SetFishingSlotData([]);
        Player.RunFor(.5);
        Fish = AddFish(slot.FishServerId, shadow, Aim + new Vector3(shadow == "harbourFlat" ? 1 : 2.5f, 0, 0));

        ClickOn(Ship + Vector3.UnitY);
        Player.RunFor(1);
        ClickOn(Ship + Vector3.UnitY);
        Player.RunFor(2);
        Assert.Equal(TidewoodFlag.Casting, Mode);
    }

    public TestIsland Island { get; } = new(sample: 5, frame: 1 / 60d);
    public Entity Fish { get; }
    public VirtualPlayer Player => Island.Player;
    public Engine.Entities.World World => Island.Get<Engine.Entities.World>();
    public IFishingService Fishing => Island.Get<IFishingService>();
    public TidewoodFlag Mode => Island.Get<ITidewoodGlobalsService>().ActiveFlags;
    public CurrentFishState State => Fish.Get<CurrentFishState>();
    public bool IsLineOut => !World.With<FishingBobberTag>().IsEmpty;
    public string? Text => Player.Find<FloatingText>()?.Text.Text;

    /// <summary>It faces the ship, and rests until something happens to it.</summary>
    public Entity AddFish(int serverId, string shadow, Vector3 place) => World
        .CreateNewFishEntity(
            new(serverId, 0, 0, int.MaxValue), TestIsland.Design.FishableContainers[shadow], place, 2, place)
        .Set(new WorldRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, -MathF.PI / 2)))
        .Set(new MoveRandomlyCooldown(0, float.MaxValue));

    public void ClickOn(Vector3 place) => Player.ClickAt(Island.Get<WorldCamera>().ToWindow(place).Point);

    public void WaitFor(FishState state) => Player.Until(() => State.CurrentState == state, 20, $"{state}");

    public void Hook()
    {
        ClickOn(Aim);
        WaitFor(FishState.Bite);
        ClickOn(Aim);
        Assert.Equal(TidewoodFlag.Reeling, Mode);
    }

    /// <summary>Clicks until the fight is over, for half a minute at most. True if the fish was landed.</summary>
    public bool Reel(double clicksPerSecond)
    {
        const double ClickSeconds = 3 / 60d;
        for (var click = 0; click < 30 * clicksPerSecond && Mode == TidewoodFlag.Reeling; click++)
        {
            ClickOn(Aim);
            Player.RunFor(1 / clicksPerSecond - ClickSeconds);
        }
        return !Fish.Exists;
    }

    public void Dispose() => Island.Dispose();
}
