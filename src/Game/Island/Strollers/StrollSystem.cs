/*
 * Moves each stroller towards a goal and chooses a new one on arrival. Update runs down the
 * timers, leads people off blocked tiles and then walks those who aren't resting. Walk hands over
 * to Decide at the goal, and GoTo turns the chosen tile into the next goal. Other systems halt a
 * stroller by setting Rest.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;

namespace Kestrel.Tidewood.Game.Island.Strollers;

/// <summary>Walks people from tile to tile. Now and then they stop to look around, or go home.</summary>
[RunsIn(SystemGroup.Simulation)]
[RunsAfter<StrollerSpawnSystem>]
sealed class StrollSystem : GameSystem
{
    const float ToTheRight = .2f, GoesIn = .3f, Stops = .07f;

    readonly Random chance = new(2);

    protected override void OnCreated() => Require<Stroller>();

    protected override void Update(float delta)
    {
        foreach (var person in World.With<Stroller>())
        {
            ref var stroll = ref person.Write<Stroller>();
            stroll.Silence -= delta;
            stroll.Rest -= delta;
            // Tile is where they are heading, so this also catches a building set down in front of
            // them. It has to come before isWalking, as it changes Rest.
            if (!Get<Footways>().IsFree(stroll.Tile)) StepAside(ref stroll);
            var isWalking = stroll.Rest <= 0;
            if (person.TryGet<ModelObject>(out var body)) body.Running = isWalking;
            if (isWalking) Walk(person, ref stroll, person.Get<MovementConfigData>().MovementSpeed * delta);
        }
    }

    void Walk(Entity person, ref Stroller stroll, float step)
    {
        var place = person.Get<WorldPosition>().Value;
        var way = stroll.Goal - place;
        // The length is above step here, so Normalize never gets a zero vector.
        if (way.Length() > step)
            person.Set(new WorldPosition(place + Vector3.Normalize(way) * step)).Set(new DesiredMovementVector(way));
        else if (stroll.IsGoingIn) person.Destroy();
        else Decide(person, ref stroll);
    }

    void Decide(Entity person, ref Stroller stroll)
    {
        if (chance.NextSingle() < Stops)
        {
            stroll.Rest = 2 + chance.NextSingle() * 4;
            // SinCos returns the sine first. The pair is a random direction of length 1 on the
            // ground.
            var (x, z) = MathF.SinCos(chance.NextSingle() * MathF.Tau);
            person.Set(new DesiredMovementVector(new(x, 0, z)));
            return;
        }
        var ways = Get<Footways>();
        // The second chance is only drawn at an open home. About .93 * .3 = 28% of arrivals there
        // go in.
        if (ways.HomeAt(stroll.Tile) is { IsOpen: true } home && chance.NextSingle() < GoesIn)
        {
            stroll.Goal = home.Door;
            stroll.IsGoingIn = true;
        }
        else GoTo(ways.Next(stroll.Tile, stroll.Before, chance), ref stroll);
    }

    void StepAside(ref Stroller stroll)
    {
        // Ends any rest or way home. If no tile is free, GoTo sets Rest to 3 again in every
        // update, so they stand still until one is.
        stroll.Rest = 0;
        stroll.IsGoingIn = false;
        GoTo(Get<Footways>().FreeNear(stroll.Tile), ref stroll);
    }

    /// <summary>They keep to the right, so that those who meet don't bump into each other.</summary>
    void GoTo((int X, int Y) next, ref Stroller stroll)
    {
        if (next == stroll.Tile)
        {
            stroll.Rest = 3; // Walled in, until somebody makes room.
            return;
        }
        var way = Vector3.Normalize(new(next.X - stroll.Tile.X, 0, next.Y - stroll.Tile.Y));
        // Walking along (1, 0, 0) shifts the goal by .2 in z, and the way back by -.2, which
        // leaves .4 between the two lanes.
        stroll.Goal = Get<Footways>().MiddleOf(next) + new Vector3(-way.Z, 0, way.X) * ToTheRight;
        stroll.Before = stroll.Tile;
        stroll.Tile = next;
    }
}
