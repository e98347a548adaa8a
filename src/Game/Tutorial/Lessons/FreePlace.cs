using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Taps;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>
/// Where the held building would fit. A tap on the arrow above brings it there, as one on the ground does.
/// </summary>
readonly record struct FreePlace(GridTransform Value);

sealed class FreePlaceTapSystem : GameSystem
{
    Query Tapped => World.With<InteractableInput>().With<FreePlace>();

    protected override void OnCreated() => Require(Tapped);

    protected override void Update(float delta)
    {
        foreach (var place in Tapped) Get<IBuildingPlacement>().Move(place.Get<FreePlace>().Value);
    }
}
