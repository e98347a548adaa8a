using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Casting;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>Fishes with the mouse: sails to a fish, casts before its mouth, answers the bite, and reels.</summary>
sealed class Angler(Islander player)
{
    /// <summary>A good cast from the ship, and so far before a fish that it notices but isn't startled.</summary>
    const float Cast = 6, Ahead = 2.2f;

    Engine.Entities.World World => player.Get<Engine.Entities.World>();

    TidewoodFlag Mode => player.Get<ITidewoodGlobalsService>().ActiveFlags;

    Vector3 Ship => World.FishingShip.Get<WorldPosition>().Value;

    public bool TrySailOut()
    {
        player.Island.FlyToAndTap(World.FishingShip);
        player.Hand.RunFor(2);
        return Mode == TidewoodFlag.Fishing;
    }

    /// <summary>Answers whether there is a new fish in the hold.</summary>
    public bool TryCatch()
    {
        var hold = player.Get<FishingInventory>();
        var before = hold.CurrentStoredAmount;
        for (var cast = 0; cast < 12 && hold.CurrentStoredAmount == before; cast++)
        {
            if (Nearest() is not { } fish || !TryApproach(fish)) return false;
            if (Mode == TidewoodFlag.Fishing) Click(Ship + Vector3.UnitY, 1.5);
            if (Mode != TidewoodFlag.Casting) return false;
            if (TryHook()) Reel();
        }
        return hold.CurrentStoredAmount > before;
    }

    /// <summary>Sails to the market ship or the boatyard, and opens it.</summary>
    public bool TryCallAt(Entity port)
    {
        if (Mode == TidewoodFlag.Casting) player.Hand.Press(Key.Escape);
        for (var tries = 0; tries < 5 && player.Get<IUiStackingService>().Front is null; tries++)
        {
            player.Get<IGameCamera>().Place(port.Get<WorldPosition>().Value);
            player.Hand.RunFor(.3);
            Click(port.Get<WorldPosition>().Value + Vector3.UnitY, 6);
        }
        return player.Get<IUiStackingService>().Front is not null;
    }

    Entity? Nearest() => World.With<FishTag>().Where(fish => fish.Get<CurrentFishState>().CurrentState < FishState.Flee)
        .OrderBy(fish => Vector3.Distance(fish.Get<WorldPosition>().Value, Ship)).Cast<Entity?>().FirstOrDefault();

    bool TryApproach(Entity fish)
    {
        for (var tries = 0; tries < 30; tries++)
        {
            if (!fish.Exists) return false;
            var way = fish.Get<WorldPosition>().Value - Ship;
            if (way.Length() < Cast + Ahead) return true;
            if (Mode == TidewoodFlag.Casting) player.Hand.Press(Key.Escape);
            // No further than what is in sight.
            Click(Ship + Vector3.Normalize(way) * Math.Min(way.Length() - Cast, 7), 2);
        }
        return false;
    }

    bool TryHook()
    {
        if (Nearest() is not { } fish) return false;
        var place = fish.Get<WorldPosition>().Value;
        var ahead = Vector3.Transform(Vector3.UnitZ, fish.Get<WorldRotation>().Value);
        Click(place + ahead * Ahead, 1);
        for (var wait = 0; wait < 50; wait++)
        {
            if (World.With<FishTag>().Any(IsBiting))
            {
                Click(place, 0);
                for (var moment = 0; moment < 10 && Mode == TidewoodFlag.Casting; moment++) player.Hand.RunFor(.1);
                return Mode == TidewoodFlag.Reeling;
            }
            player.Hand.RunFor(.1);
        }
        // Nobody wants it, so it takes the line back. If that was refused, a click would cast it only now.
        if (!World.With<BobberActiveTag>().IsEmpty) Click(place, 2);
        return false;

        static bool IsBiting(Entity fish) => fish.Get<CurrentFishState>().CurrentState == FishState.Bite;
    }

    void Reel()
    {
        for (var click = 0; click < 200 && Mode == TidewoodFlag.Reeling; click++) Click(Ship, 0);
        player.See<FishingCatchDialog>();
        player.CloseAll();
    }

    void Click(Vector3 place, double pause)
    {
        player.Hand.ClickAt(player.Get<WorldCamera>().ToWindow(place).Point);
        player.Hand.RunFor(pause);
    }
}
