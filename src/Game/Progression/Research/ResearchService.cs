/*
 * Keeps the player's research levels as the server reports them, and answers questions by joining
 * them with the design data. Login, level-ups and refreshes replace the held list as a whole. An
 * unlock checks the cost, sends the request, writes the new level into the held list and then
 * refreshes it, retrying in the background on failure. SetResearchData also updates
 * NextTierToUnlockId, so callers must run it before they read that property.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Research;

sealed class ResearchService : GameService, IResearchService
{
    /// <summary>Seconds before each further try of a refresh that failed. The next login asks anyway.</summary>
    static readonly int[] RetryPauses = [2, 10, 30];

    /// <summary>Null until the server has told them.</summary>
    List<ResearchCategoryParam>? categoryParams;

    /// <summary>
    /// True while an unlock is under way, so that a second press is turned away and doesn't send
    /// another request.
    /// </summary>
    bool isUnlocking;

    /// <summary>
    /// The first locked tier of the category last passed to SetResearchData. It keeps its former
    /// value when that category has no locked tier.
    /// </summary>
    public int NextTierToUnlockId { get; private set; }

    public ResearchCategoriesHolder ResearchCategoriesHolder => Design.ResearchCategories;

    /// <summary>
    /// Here -1 marks a category that the server hasn't listed, while GetResearchCategoryLevel
    /// counts it as 0.
    /// </summary>
    public int GetCurrentCategoryLevel(ResearchCategory category) => Find(category)?.Level ?? -1;

    public bool IsResearchBuilding(Id<BuildingType> building) => building == Design.Constants.ResearchBuilding;

    public bool TryGetResearchLevel(Id<ResearchType> research, out int level)
    {
        // A research that the server hasn't listed gives level 0 and false.
        var param = Find(research);
        level = param?.Level ?? 0;
        return param is not null;
    }

    public bool TryGetNextResearchLevel(Id<ResearchType> research, [NotNullWhen(true)] out ResearchLevel? level)
    {
        level = null;
        var param = Find(research);
        // An unlisted research counts as level 0, so its next level is 1. A maxed one, or one the
        // design lacks, fails quietly; a level missing from the design is logged as an error.
        if (!Design.Researches.TryGet(research, out var type) || param is { Maxed: true }) return false;
        var next = (param?.Level ?? 0) + 1;
        level = type.Level(next);
        if (level is null)
            Log.Error<ResearchService>($"Could not find a research of id {research.Value} with level {next}!");
        return level is not null;
    }

    public async Task<RequirementStatus> TryToUnlockResearchAsync(Id<ResearchType> research)
    {
        if (isUnlocking || !TryGetNextResearchLevel(research, out var next))
            return RequirementStatus.RequirementsNotMet;
        // Set before the first await, so no other call can get in between the test and the flag.
        isUnlocking = true;
        try
        {
            List<ItemTransaction> missing = [];
            // The same list goes to this check and afterwards into the unlock request.
            var status = await Get<IRequirementService>().PlayerInventory
                .InventoryItemsAvailableRequirementCheck(next.Cost).WithMissingItems(missing).CheckAsync();
            return status.IsMet() ? RequirementStatuses.From(await UnlockAsync(research, missing)) : status;
        }
        finally
        {
            // Also runs when the check or the request throws; otherwise each later unlock would be
            // refused.
            isUnlocking = false;
        }
    }

    public async Task RequestResearchInfoAsync() => SetResearchCategoryParams(
        (await Get<INetworkService>().SendNetworkMessageAsync(new ResearchInfoRequest())).Category);

    /// <summary>
    /// Replaces the list and its params, so a param found earlier must not be kept across a
    /// refresh.
    /// </summary>
    public void SetResearchCategoryParams(IEnumerable<ResearchCategoryParam> categories) =>
        categoryParams = [.. categories];

    public IReadOnlyList<ResearchOverviewCellViewData> SetupOverviewData() =>
        [.. ResearchOverview.Lines(Design, research => Find(research)?.Level ?? 0)];

    /// <summary>
    /// Foresees whether the next purchase opens the tier, so the category must be exactly one level
    /// short. A tier that asks for 5 gives true at level 4, but false at 3 and at 5.
    /// </summary>
    public bool WillTierBeUnlocked(int tierId, int currentPlayerLevel, ResearchCategory category) =>
        categoryParams is not null
        && ResearchCategoriesHolder.GetAllTiers(category).FirstOrDefault(tier => tier.TierId == tierId) is { } asked
        && currentPlayerLevel >= asked.MinPlayerLevel
        && asked.MinCategoryLevel == GetResearchCategoryLevel(category) + 1;

    public IReadOnlyList<ResearchBookData> SetResearchData(ResearchCategory category, int maxShelfSlots)
    {
        if (categoryParams is null) return [];
        // The tiers that the server lists for the category are the open ones; with none listed,
        // all are locked.
        var open = Find(category)?.Tier.Select(tier => tier.Tier).ToHashSet() ?? [];
        // False sorts before true, so open tiers come first, and the stable sort keeps the
        // design's order within both groups.
        var tiers = ResearchCategoriesHolder.GetAllTiers(category).OrderBy(IsLocked).ToList();
        NextTierToUnlockId = tiers.Find(IsLocked)?.TierId ?? NextTierToUnlockId;
        // Books beyond the slot count are only logged and get no slot.
        if (tiers.Exists(tier => tier.Researches.Count > maxShelfSlots))
            Log.Warning<ResearchService>("Tier count is higher than slots amount");
        // Each tier yields exactly maxShelfSlots entries, with a null research for an empty slot.
        // Three tiers of 4 slots give 12 entries, which the dialog can cut back into three rows.
        return
        [
            .. from tier in tiers
               from slot in Enumerable.Range(0, maxShelfSlots)
               let research = tier.Researches.ElementAtOrDefault(slot)
               select new ResearchBookData(research, tier.TierId, IsLocked(tier), GetResearchCategoryLevel(category))
               {
                   CurrentResearchAmount = research is null ? 0 : Find(research.Id)?.Level ?? 0,
               },
        ];

        bool IsLocked(ResearchTier tier) => !open.Contains(tier.TierId);
    }

    int GetResearchCategoryLevel(ResearchCategory category) => Find(category)?.Level ?? 0;

    /// <summary>
    /// The enum's number is the id used by the server, so renumbering the enum would break this
    /// lookup.
    /// </summary>
    ResearchCategoryParam? Find(ResearchCategory category) =>
        categoryParams?.Find(param => param.BalancingId == (int)category);

    ResearchParam? Find(Id<ResearchType> research) => categoryParams?
        .SelectMany(category => category.Tier).SelectMany(tier => tier.Research)
        .FirstOrDefault(param => param.ResearchId == research.Value);

    async Task<bool> UnlockAsync(Id<ResearchType> research, List<ItemTransaction> missing)
    {
        var request = new UnlockResearchLevelRequest
        {
            ResearchId = research.Value, MissingItem = { missing.ToRepeatedItemParams() },
        };
        var answer = await Get<IPlayerRequests>().AskAsync(request, dropsPellets: false, isShared: true);
        // Nothing has been changed here at this point, so the held levels stay as they were.
        if (answer is null) return false;

        // The level is paid: its price must not show again, even if the refresh fails.
        if (Find(research) is { } param)
        {
            // Changes the held param directly. A research that isn't listed yet has no param and
            // gets its level with the refresh.
            param.Level = answer.Level;
            param.Maxed = answer.Level >= Design.Researches[research].MaxAmountOfResearches;
        }
        // One refresh is awaited, so that the caller normally finds the new levels and tiers. Its
        // failure doesn't undo the unlock, which still returns true.
        if (!await TryRefreshAsync()) Guard.InBackground(RetryRefreshAsync);
        return true;
    }

    async Task RetryRefreshAsync()
    {
        // The pauses follow one another, so the tries start about 2, 12 and 42 seconds after the
        // first failure, plus the time the failed requests take. The first success ends them.
        foreach (var pause in RetryPauses)
        {
            await Loop.Delay(pause);
            if (await TryRefreshAsync()) return;
        }
    }

    async Task<bool> TryRefreshAsync()
    {
        try
        {
            await RequestResearchInfoAsync();
            return true;
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            // Only request failures become false; other exceptions pass on to the caller.
            Log.Warning<ResearchService>(trouble.Message);
            return false;
        }
    }
}
