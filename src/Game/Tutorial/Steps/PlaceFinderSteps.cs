/*
 * Turns buildings, ships, locks, signs and islands into world positions for a tutorial guidance.
 * Several methods query the entity world for a tag together with WorldPosition and read the
 * position from the match; FindOnlyPlace does so for things that must be unique. The public
 * methods throw guidance.Failure when the place can't be found, except that
 * GetAnyBuildingPositionOnIslandAction falls back to the island's layout. The internal finders
 * return null instead and leave the decision to their caller.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Guilds.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.NameSigns;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Finds places of the world, for the camera and for arrows.</summary>
public static class PlaceFinderSteps
{
    extension(GuidanceController guidance)
    {
        internal Engine.Entities.World World => guidance.Get<Engine.Entities.World>();

        // An entity without a WorldPosition fails the guidance; there is no default place.
        public Vector3 GetEntityWorldPositionAction(Entity targetEntity) =>
            targetEntity.TryGet<WorldPosition>(out var place) ? place.Value : throw guidance.Failure();

        /// <summary>The first order board, whichever it is.</summary>
        public Vector3 FindAirportBuildingAction() =>
            guidance.World.With<OrderBoardBuildingTag>().With<WorldPosition>().First?.Get<WorldPosition>().Value
            ?? throw guidance.Failure("Could not find any airport buildings with a WorldPosition component!");

        /// <summary>Where the ship of an order board lies. Of several, the last.</summary>
        public Vector3 FindShipAction(OrderboardSlotType shipOrderBoard)
        {
            var things = guidance.World.With<OrderBoardIdentifiers>().With<WorldPosition>();
            if (things.IsEmpty)
                throw guidance.Failure("Could not find any OrderBoardIdentifiers with a WorldPosition component!");
            // The identifiers are compared as a whole value, so one is built here from the board's
            // raw id.
            var wanted = new OrderBoardIdentifiers(shipOrderBoard.Id.Value);
            // Without a match this is the default entity, not an error yet; the position lookup
            // below has to reject it.
            var ship = things.LastOrDefault(thing => thing.Get<OrderBoardIdentifiers>() == wanted);
            return guidance.GetEntityWorldPositionAction(ship);
        }

        // The offset is added to the building's own place: (0, 2, 0) on a lighthouse at (5, 0, 3)
        // gives (5, 2, 3). No lighthouse, or more than one, is a failure.
        public Vector3 FindGuildLighthousePosition(Vector3 positionOffset = default) =>
            positionOffset + (guidance.FindOnlyPlace<GuildLighthouseTag>() ?? throw guidance.Failure());

        public Vector3 FindGuildMessageBoardBuildingPosition(Vector3 positionOffset = default) =>
            positionOffset + (guidance.FindOnlyPlace<GuildMessageBoardBuildingTag>() ?? throw guidance.Failure());

        public Vector3 FindGuildProjectBuildingPosition(Vector3 positionOffset = default) =>
            positionOffset + (guidance.FindOnlyPlace<GuildProjectBuildingTag>() ?? throw guidance.Failure());

        public Vector3 FindPlayerTournamentBuildingWorldPosition() =>
            guidance.FindOnlyPlace<PlayerTournamentBuildingTag>()
            ?? throw guidance.Failure("Could not find player tournament building world position");

        /// <summary>Where an island's lock hangs. It fails for one that is open.</summary>
        public Vector3 FindLockedIslandPositionAction(BuildingGroundType island)
        {
            // An island that is always unlocked has no lock to look for and goes straight to the
            // failure. For the others the lock is matched by the feature that opens the island,
            // and the result is the lock's indicator position, not the entity's WorldPosition.
            if (!island.IsAlwaysUnlocked)
                foreach (var locked in guidance.World.With<IslandLocked>().With<WorldPosition>())
                    if (locked.Get<IslandLocked>() is var islandLock && islandLock.FeatureId == island.UnlockFeatureId)
                        return islandLock.UnlockIndicatorWorldPosition;
            throw guidance.Failure();
        }

        /// <summary>The expansion that the player should buy next.</summary>
        public (Vector3 Position, Entity Sign) GetNextExpansionUnlockPositionAction(
            Id<BuildingGroundType> targetIslandId)
        {
            var grounds = guidance.Get<IBuildingGroundService>();
            // The recommendation supplies both the expansion and its place, so the position
            // doesn't depend on a sign being found.
            if (!grounds.TryGetNextExpansionRecommendation(targetIslandId, out var expansion, out var place))
                throw guidance.Failure();
            var wanted = new BuyableExpansionSignTag(targetIslandId, expansion);
            // The tag must match in both island and expansion. If no sign does, the default entity
            // is returned beside a valid place, so callers have to check the sign before using it.
            var sign = guidance.World.Everything.With<BuyableExpansionSignTag>()
                .FirstOrDefault(sign => sign.Get<BuyableExpansionSignTag>() == wanted);
            return (place, sign);
        }

        /// <summary>
        /// Where any building stands on an island; before there is one, where this one would have its fixed place.
        /// </summary>
        public Vector3 GetAnyBuildingPositionOnIslandAction(
            BuildingGroundType island, BuildingType targetBuilding, Vector3 fallbackPosition = default)
        {
            // The first building on the island wins, of whatever type; targetBuilding matters only
            // for the layout below.
            foreach (var building in guidance.Buildings.With<WorldPosition>())
                if (building.Get<Building>().Ground == island.Id) return building.Get<WorldPosition>().Value;
            // Only the first predefined spot of the building's group counts. If the layout has
            // none, the caller's fallback is returned, which is the zero vector unless one was
            // given.
            var spot = island.Layout.GetPredefinedPositions(targetBuilding.BuildingGroupId).FirstOrDefault();
            return spot is null
                ? fallbackPosition
                : GridUtils.GridToWorldPosition(island.Layout.OriginPosition.ToVector3(), spot.X, spot.Y);
        }

        /// <summary>Null unless exactly one thing has the tag.</summary>
        internal Vector3? FindOnlyPlace<TTag>() =>
            guidance.World.With<TTag>().With<WorldPosition>().Only?.Get<WorldPosition>().Value;

        // Returns the sign itself rather than its place. The query asks for WorldPosition too, so
        // a sign that is found has one to read.
        internal Entity? FindIslandSign(Id<BuildingGroundType> island)
        {
            foreach (var sign in guidance.World.With<IslandNameSignTag>().With<WorldPosition>())
                if (sign.Get<IslandNameSignTag>().Ground == island) return sign;
            return null;
        }
    }
}
