using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Something has changed that can alter a "New!" badge.</summary>
public sealed record BuildingSeenStatusUpdatedEvent : IGameEvent;

/// <summary>Which buildings of the build menu are new to the player. The server remembers those that aren't.</summary>
public interface IBuildingSeenStatusService
{
    int GetAmountOfUnseenBuildingsOnIsland(Id<BuildingGroundType> island);

    int GetAmountOfUnseenBuildings(IEnumerable<BuildingType> buildings);

    bool ShouldBuildingBeMarkedAsUnseen(BuildingType building);

    /// <summary>False if it is in no tab, or seen already.</summary>
    bool TryMarkBuildingIdAsSeen(Id<BuildingType> building);

    /// <summary>Whether a look at its entry clears the badge; otherwise only building it does.</summary>
    bool IsBadgeViewBased(BuildingType building);
}
