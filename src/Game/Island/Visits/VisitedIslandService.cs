using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Visits;

/// <summary>
/// Shows another player's islands in place of the own ones. Those are only set aside: answers and reconnects keep
/// them up to date meanwhile.
/// </summary>
public interface IVisitedIslandService
{
    bool IsVisiting { get; }

    /// <summary>May be called again during a visit, for the next player.</summary>
    Task ShowAsync(OtherPlayerGameStateResponse island);

    void ReturnHome();
}

sealed class VisitedIslandService : GameService, IVisitedIslandService
{
    IDisposable? mode;

    public bool IsVisiting => mode is not null;

    public async Task ShowAsync(OtherPlayerGameStateResponse island)
    {
        mode ??= Get<ITidewoodGlobalsService>().Enter(TidewoodFlag.Visiting);
        await Get<IBuildingGroundService>()
            .SetDataAsync(island.BuildingGround, isOwnPlayerData: false, removeNotSetData: true);
        Get<IBuildingService>().SetData(island.Building, isPlayerData: false, isComplete: true);
    }

    public void ReturnHome()
    {
        if (mode is null) return;
        Get<IBuildingService>().SetData([], isPlayerData: false, isComplete: true);
        Get<IBuildingGroundService>().ShowOwnGrounds();
        mode.Dispose();
        mode = null;
    }
}

readonly record struct SetAsideTag;

/// <summary>
/// During a visit, hides all that is the player's own, and a frame later, when its views are off, takes it out of all
/// queries. That includes what arrives meanwhile.
/// </summary>
[RunsIn(SystemGroup.Input, Place.First)]
sealed class SetOwnIslandAsideSystem : GameSystem
{
    protected override void Update(float delta)
    {
        if (!Get<IVisitedIslandService>().IsVisiting)
        {
            foreach (var own in World.Everything.With<SetAsideTag>())
                own.Remove<SetAsideTag>().Remove<Disabled>().Show(HideReasons.VisitingOtherPlayer);
            return;
        }
        foreach (var own in World.With<PlayerOwnedTag>())
            if (own.Has<SetAsideTag>()) own.Set<Disabled>();
            else own.Set<SetAsideTag>().Hide(HideReasons.VisitingOtherPlayer);
    }
}
