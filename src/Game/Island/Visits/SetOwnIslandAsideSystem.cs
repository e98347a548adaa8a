using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.World;

namespace Kestrel.Tidewood.Game.Island.Visits;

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
        if (!Get<IVisitOtherPlayerService>().IsVisitingAnotherPlayer)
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
