using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Signs;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>The padlock over a closed island. The island's label hangs below it and leaves the skyline free.</summary>
sealed class IslandLockView : Padlock
{
    public const string Template = "island/lock";

    public IslandLockView()
    {
        Add(new BoxCollider { Layer = IslandLayers.Interactable, Center = new(0, Top / 2, 0), Size = new(8, Top, 8) });
        Add(new SceneObjectEntityLink());
        Add(new LabelSetter());
    }

    sealed class LabelSetter : ASetEntityData
    {
        protected override void SetData(Entity entity)
        {
            // What opens an island is the owner's business.
            if (entity.Has<OtherPlayerOwnedTag>()) return;
            var grounds = Get<IBalancingDataService>().Current.BuildingGrounds;
            entity.HangSign(
                new IslandLabel(grounds[entity.Get<IslandLocked>().BuildingGroundId]), height: -1.5f, isInFront: true);
        }
    }
}
