using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Research;

/// <summary>A level was bought, and the shelves are about to be filled anew.</summary>
/// <param name="UnlockedTierId">The shelf that this opens; -1 for none.</param>
public sealed record ResearchBeginUpgradeEvent(int UnlockedTierId) : IGameEvent;

public sealed record ResearchUpgradedEvent(Id<ResearchType> ResearchId) : IGameEvent;

/// <summary>One place on a shelf.</summary>
/// <param name="Research">Null for an empty place.</param>
public sealed record ResearchBookData(ResearchType? Research, int ShelfTierId, bool IsShelfLocked, int CategoryLevel)
{
    public int CurrentResearchAmount { get; init; }

    public int MaxResearchAmount => Research?.MaxAmountOfResearches ?? 0;
}

/// <summary>A line of the overview: a category's title, or a bonus with its icon and its sum.</summary>
public sealed record ResearchOverviewCellViewData(
    LocalizerParams Text, LocalizerParams? BuffLocalizerParams = null, string BuffIconReference = "")
{
    public bool IsCategoryTitle => BuffLocalizerParams is null;
}

/// <summary>Lines of research, each bought level by level.</summary>
public interface IResearchService
{
    /// <summary>The first locked shelf of the category last passed to <see cref="SetResearchData"/>.</summary>
    int NextTierToUnlockId { get; }

    ResearchCategoriesHolder ResearchCategoriesHolder { get; }

    /// <summary>-1 if the server hasn't told of the category.</summary>
    int GetCurrentCategoryLevel(ResearchCategory category);

    /// <summary>Pays for the next level, whose buffs are active when this ends. One at a time.</summary>
    Task<RequirementStatus> TryToUnlockResearchAsync(Id<ResearchType> research);

    Task RequestResearchInfoAsync();

    /// <summary>False, and level 0, while its shelf is locked.</summary>
    bool TryGetResearchLevel(Id<ResearchType> research, out int level);

    /// <summary>False once the last level is owned.</summary>
    bool TryGetNextResearchLevel(Id<ResearchType> research, [NotNullWhen(true)] out ResearchLevel? level);

    /// <summary>Replaces all that is known.</summary>
    void SetResearchCategoryParams(IEnumerable<ResearchCategoryParam> categories);

    bool IsResearchBuilding(Id<BuildingType> building);

    /// <summary>What all research adds up to, by category and subject.</summary>
    IReadOnlyList<ResearchOverviewCellViewData> SetupOverviewData();

    /// <summary>Whether one more level of the category would open the shelf.</summary>
    bool WillTierBeUnlocked(int tierId, int currentPlayerLevel, ResearchCategory category);

    /// <summary>The shelves of a category, open ones first, each with exactly that many places.</summary>
    IReadOnlyList<ResearchBookData> SetResearchData(ResearchCategory category, int maxShelfSlots);
}

/// <summary>Whether the player's level allows a research.</summary>
public sealed class ResearchUnlockedCondition : EventCondition
{
    public ResearchUnlockedCondition(IEventsDispatcher events, IPlayerService player, ResearchType research)
        : base(events, () => player.PlayerLevel.Current >= (research.Requirements?.MinPlayerLevel ?? 0)) =>
        On<PlayerLevelChangedEvent>();
}
