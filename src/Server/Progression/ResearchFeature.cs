using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Progression;

sealed class ResearchState : IPlayerState
{
    public static string Domain => "research";

    /// <summary>The level reached in each line that was begun, by the line's id.</summary>
    public Dictionary<int, int> Levels { get; init; } = [];
}

/// <summary>Research is bought level by level. The buffs of a level replace those of the one before.</summary>
sealed class ResearchFeature(DesignData design, Cashier cashier, RequirementChecker requirements) : Feature
{
    public override IEnumerable<Id<BuffType>> Buffs(Player player) =>
        design.Researches.SelectMany(research => BuffsOf(player, research));

    /// <summary>All categories, each with its open tiers.</summary>
    public IEnumerable<ResearchCategoryParam> Categories(Player player) =>
        from category in design.ResearchCategories.ResearchCategories
        let level = CategoryLevel(player, category.Category)
        select new ResearchCategoryParam
        {
            BalancingId = (int)category.Category,
            Name = category.Category.ToString(),
            Level = level,
            Tier =
            {
                from tier in category.ResearchTiers
                where tier.IsOpen(level, player.Profile.Level)
                select new ResearchTierParam
                {
                    Tier = tier.TierId, Research = { tier.Researches.Select(research => ToParam(player, research)) },
                },
            },
        };

    [Command(CommandCode.ResearchInfo)]
    ResearchInfoResponse List(Player player, ResearchInfoRequest request) =>
        new() { Category = { Categories(player) } };

    [Command(CommandCode.UnlockResearchLevel)]
    UnlockResearchLevelResponse Unlock(Player player, UnlockResearchLevelRequest request)
    {
        var research = design.Researches.Find(new(request.ResearchId))
            ?? throw new Refused(StatusCode.InvalidResearchId);
        var next = research.Level(LevelOf(player, research) + 1) ?? throw new Refused(StatusCode.MaxLevelReached);
        requirements.Require(player, research.Requirements);
        var tier = design.ResearchCategories.GetAllTiers(research.Category).First(tier => tier.TierId == research.Tier);
        if (!tier.IsOpen(CategoryLevel(player, research.Category), player.Profile.Level))
            throw new Refused(StatusCode.ResearchLevelTooLow);
        cashier.Pay(player, next.Cost, request.MissingItem);

        var replaced = BuffsOf(player, research);
        player.Get<ResearchState>().Levels[research.Id.Value] = next.Id;
        player.Report(new ResearchLevelReached(research.Id, next.Id));
        return new()
        {
            Level = next.Id,
            RemovedBuffId = { replaced.Select(buff => buff.Value) },
            AddedBuffId = { next.EffectBuffId.Select(buff => buff.Value) },
        };
    }

    int CategoryLevel(Player player, ResearchCategory category) =>
        design.Researches.Where(research => research.Category == category).Sum(research => LevelOf(player, research));

    static ResearchParam ToParam(Player player, ResearchType research) => new()
    {
        ResearchId = research.Id.Value,
        Level = LevelOf(player, research),
        BuffId = { BuffsOf(player, research).Select(buff => buff.Value) },
        Maxed = research.Level(LevelOf(player, research) + 1) is null,
    };

    static IReadOnlyList<Id<BuffType>> BuffsOf(Player player, ResearchType research) =>
        research.Level(LevelOf(player, research))?.EffectBuffId ?? [];

    static int LevelOf(Player player, ResearchType research) =>
        player.Get<ResearchState>().Levels.GetValueOrDefault(research.Id.Value);
}
