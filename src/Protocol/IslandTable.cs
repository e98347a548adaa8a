using Google.Protobuf.Collections;

namespace Kestrel.Tidewood.Protocol;

// Which answers tell how a building, a ground or the player's buffs are now: the client takes them over from each.

// Buildings of the player or the guild
partial class ConstructBuildingResponse : IChangedBuilding, IAddedBuffs;
partial class UpgradeBuildingResponse : IChangedBuilding, IRemovedBuffs, IAddedBuffs;
partial class FinishBuildingResponse : IChangedBuilding, IRemovedBuffs, IAddedBuffs;
partial class DestructBuildingResponse : IRemovedBuffs;
partial class MoveBuildingResponse : IChangedBuilding;
partial class StoreBuildingResponse : IRemovedBuffs;
partial class PlaceBuildingResponse : IChangedBuilding, IAddedBuffs;
partial class SkipBuildingTimeResponse : IChangedBuilding;
partial class SkipBuildingTimesCheatResponse : IChangedBuildings;
partial class FreeSkipBuildingTimeResponse : IChangedBuilding;
partial class StyleBuildingResponse : IChangedBuilding;
partial class StartProductionResponse : IChangedBuilding;
partial class StartMultiProductionResponse : IChangedBuildings;
partial class CollectProductsResponse : IChangedBuilding;
partial class CancelProductionResponse : IChangedBuilding;

partial class EventStateResponse : IChangedBuildings
{
    RepeatedField<BuildingParam> IChangedBuildings.Building => EventBuilding;
}

// Grounds
partial class UnlockExpansionResponse : IChangedGround;
partial class PlaceExpansionResponse : IChangedGround;
partial class MoveExpansionResponse : IChangedGround;
partial class BuildingGroundLevelUpResponse : IChangedGround;
partial class UnlockBuildingGroundResponse : IChangedGround, IChangedBuildings;

// Guilds
partial class CreateGuildResponse : IChangedBuildings, IAddedBuffs
{
    RepeatedField<BuildingParam> IChangedBuildings.Building => GuildBuilding;
}

partial class JoinGuildResponse : IChangedBuildings, IAddedBuffs
{
    RepeatedField<BuildingParam> IChangedBuildings.Building => GuildBuilding;
}

partial class LeaveGuildResponse : IRemovedBuffs;
partial class GuildMemberUpdateResponse : IRemovedBuffs;
partial class UpgradeGuildBuildingResponse : IChangedBuilding, IRemovedBuffs, IAddedBuffs;

// Progression
partial class UnlockResearchLevelResponse : IRemovedBuffs, IAddedBuffs;

partial class PlayerLevelUpResponse : IChangedBuildings, IChangedGrounds, IAddedBuffs
{
    RepeatedField<int> IAddedBuffs.AddedBuffId => BuffId;
}

partial class UnlockFeatureResponse : IChangedBuildings, IChangedGrounds, IAddedBuffs
{
    RepeatedField<int> IAddedBuffs.AddedBuffId => BuffId;
}

public interface IChangedBuilding
{
    BuildingParam? Building { get; }
}

public interface IChangedBuildings
{
    RepeatedField<BuildingParam> Building { get; }
}

public interface IChangedGround
{
    BuildingGroundParam? BuildingGround { get; }
}

public interface IChangedGrounds
{
    RepeatedField<BuildingGroundParam> BuildingGround { get; }
}

public interface IAddedBuffs
{
    RepeatedField<int> AddedBuffId { get; }
}

public interface IRemovedBuffs
{
    RepeatedField<int> RemovedBuffId { get; }
}
