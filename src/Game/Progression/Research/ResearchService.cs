using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Research;

/// <summary>Lines of research, each bought level by level.</summary>
public interface IResearchService
{
    bool IsResearchBuilding(Id<BuildingType> building);

    /// <summary>False, and level 0, while the player has none of it.</summary>
    bool TryGetResearchLevel(Id<ResearchType> research, out int level);

    /// <summary>False once the last level is owned.</summary>
    bool TryGetNextResearchLevel(Id<ResearchType> research, [NotNullWhen(true)] out ResearchLevel? level);

    /// <summary>Pays for the next level, whose buffs are active when this ends.</summary>
    Task<RequirementStatus> TryToUnlockResearchAsync(Id<ResearchType> research);
}

sealed class ResearchService : GameService, IResearchService
{
    readonly Dictionary<int, int> levels = [];

    public bool IsResearchBuilding(Id<BuildingType> building) => building == Design.Constants.ResearchBuilding;

    public bool TryGetResearchLevel(Id<ResearchType> research, out int level) =>
        levels.TryGetValue(research.Value, out level) && level > 0;

    public bool TryGetNextResearchLevel(Id<ResearchType> research, [NotNullWhen(true)] out ResearchLevel? level)
    {
        level = Design.Researches.Find(research)?.Level(levels.GetValueOrDefault(research.Value) + 1);
        return level is not null;
    }

    public async Task<RequirementStatus> TryToUnlockResearchAsync(Id<ResearchType> research)
    {
        if (!TryGetNextResearchLevel(research, out var next)) return RequirementStatus.RequirementsNotMet;
        List<ItemTransaction> missing = [];
        var status = await Get<IRequirementService>().PlayerInventory
            .InventoryItemsAvailableRequirementCheck(next.Cost).WithMissingItems(missing).CheckAsync();
        if (!status.IsMet()) return status;

        var request = new UnlockResearchLevelRequest
        {
            ResearchId = research.Value, MissingItem = { missing.ToRepeatedItemParams() },
        };
        var answer = await Get<IPlayerRequests>().AskAsync(request, Get<IInputService>().PointerPosition);
        if (answer is not null) levels[research.Value] = answer.Level;
        return RequirementStatuses.From(answer is not null);
    }

    public async Task RequestResearchInfoAsync()
    {
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(new ResearchInfoRequest());
        levels.Clear();
        SetResearchCategoryParams(answer.Category);
    }

    /// <summary>Categories that aren't listed stay as they are.</summary>
    public void SetResearchCategoryParams(IEnumerable<ResearchCategoryParam> categories)
    {
        foreach (var research in categories.SelectMany(category => category.Tier).SelectMany(tier => tier.Research))
            levels[research.ResearchId] = research.Level;
    }
}
