using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Data.Checks;

sealed class RequirementService : GameService, IRequirementService, IBuildingRequirements, IFeatureRequirements
{
    public IInventoryRequirements PlayerInventory =>
        field ??= new InventoryRequirements(Stage.Tools, Get<IPlayerInventoryService>());

    public IInventoryRequirements GuildInventory =>
        field ??= new InventoryRequirements(Stage.Tools, Get<IGuildInventoryService>());

    public IBuildingRequirements Buildings => this;

    public IFeatureRequirements Features => this;

    public BuildingUpgradeRequirementCheck UpgradeRequirementCheck(Id<BuildingType> building) =>
        new(Stage.Tools, building);

    public BuildingConstructionRequirementCheck ConstructionRequirementCheck(
        Id<BuildingType> building, Id<BuildingGroundType> ground, int x, int y, bool isRotated) =>
        new(Stage.Tools, building, ground, x, y, isRotated);

    public BuildingSlotsRequirementCheck SlotsRequirementCheck(Id<BuildingGroundType> ground) =>
        new(Stage.Tools, ground);

    public BuildingsOwnedRequirementCheck OwnedRequirementCheck(Id<BuildingGroupType> group) => new(Stage.Tools, group);

    public FeatureRequirementsCheck FeatureRequirementsCheck(Id<FeatureUnlockType> feature) =>
        new(Stage.Tools, feature);
}
