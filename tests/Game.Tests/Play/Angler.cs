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

/// <summary>Fishes with the mouse: sails to a fish, casts where it comes from, answers the bite, and reels.</summary>
sealed class Angler(Islander player)
{
    /// <summary>From the ship: a good cast, and the farthest fish that one may bring.</summary>
    const float Cast = 6, Reach = 8;

    IFishingService Fishing => player.Get<IFishingService>();

    Engine.Entities.World World => player.Get<Engine.Entities.World>();

    TidewoodFlag Mode => player.Get<ITidewoodGlobalsService>().ActiveFlags;

    Vector3 Ship => World.FishingShip.Get<WorldPosition>().Value;

    public bool TrySailOut()
    {
        player.Island.FlyToAndTap(World.FishingShip);
        player.Hand.RunFor(2);
        return Mode == TidewoodFlag.Fishing || player.Miss("the ship doesn't sail out");
    }

    /// <summary>Answers whether there is a new fish in the hold.</summary>
    public bool TryCatch()
    {
        var hold = player.Get<FishingInventory>();
        var before = hold.CurrentStoredAmount;
        for (var cast = 0; cast < 12 && hold.CurrentStoredAmount == before; cast++)
        {
            if (!TryApproach()) return player.Miss("no fish is near");
            if (Mode == TidewoodFlag.Fishing) Click(Ship + Vector3.UnitY, 1.5);
            if (Mode != TidewoodFlag.Casting) return player.Miss($"can't cast while {Mode}");
            if (TryHook()) Reel();
        }
        return hold.CurrentStoredAmount > before || player.Miss("no cast brought a fish");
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

    /// <summary>The nearest first.</summary>
    IEnumerable<Entity> Fish =>
        World.With<FishTag>().Where(fish => fish.Get<CurrentFishState>().CurrentState < FishState.Flee)
            .OrderBy(fish => Vector3.Distance(fish.Get<WorldPosition>().Value, Ship));

    bool TryApproach()
    {
        for (var tries = 0; tries < 30; tries++)
        {
            if (Fish.FirstOrDefault() is not { Exists: true } fish) return false;
            var way = fish.Get<WorldPosition>().Value - Ship;
            if (way.Length() < Reach) return true;
            if (Mode == TidewoodFlag.Casting) player.Hand.Press(Key.Escape);
            // No further than what is in sight.
            Click(Ship + Vector3.Normalize(way) * Math.Min(way.Length() - Cast, 7), 2);
        }
        return false;
    }

    bool TryHook()
    {
        if (Fishing.FindPlaceToCast([.. Fish]) is not { } place)
        {
            player.Hand.RunFor(1); // They swim on.
            return false;
        }
        Click(place, 1);
        // One that has noticed the bobber may nibble for long. Whoever takes the line back then, startles it.
        for (var wait = 0; wait < (Fishing.IsBobberNoticed ? 300 : 50); wait++)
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
