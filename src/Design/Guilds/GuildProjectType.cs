using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Guilds;

/// <summary>Goods that a whole guild collects together.</summary>
public sealed record GuildProjectType : IRecord<GuildProjectType>
{
    /// <summary>How many difficulties each project has, and how many goods and guild rewards one of them may.</summary>
    public const int Difficulties = 5, MostTasks = 4, MostRewards = 3;

    public Id<GuildProjectType> Id { get; init; }
    public string Name { get; init; } = "";
    public IReadOnlyList<Requirements> Requirements { get; init; } = [];
    public IReadOnlyList<ProjectDifficulty> DifficultyLevel { get; init; } = [];
    public string Icon { get => field ?? Name; init; }

    public ProjectDifficulty? GetDifficultyLevel(int level) =>
        DifficultyLevel.FirstOrDefault(difficulty => difficulty.Level == level);
}

public sealed record ProjectDifficulty
{
    public int Level { get; init; }
    public int RequiredCompletionsOfPreviousLevelToUnlock { get; init; }

    /// <summary>Seconds.</summary>
    public int Duration { get; init; }

    public int TournamentPoints { get; init; }
    public int TournamentBooster { get; init; }
    public IReadOnlyList<Contribution> RequiredResources { get; init; } = [];
    public IReadOnlyList<ItemTransaction> GuildRewards { get; init; } = [];
    public IReadOnlyList<RankReward> PlayerRankingRewards { get; init; } = [];
    public ItemTransaction? PlayerMinRankingReward { get; init; }

    /// <summary>
    /// What a member with these buffs gets for a place in the ranking. Who was alone has beaten nobody, and gets what
    /// is left for those without a place.
    /// </summary>
    public ItemTransaction? GetRewardForRank(int rank, int helpers, IReadOnlyList<BuffType> buffs)
    {
        var planned = helpers > 1 && PlayerRankingRewards.FirstOrDefault(entry => entry.Rank == rank) is { } ranked
            ? new ItemTransaction(ranked.Item, ranked.Amount)
            : PlayerMinRankingReward;
        return planned is { } reward
            ? reward with { Amount = BuffedValue.Rounded(BuffQuery.ForGuildProjectContributionReward(reward), buffs) }
            : null;
    }
}

public sealed record Contribution
{
    public InventoryItemData Item { get; init; }
    public long Amount { get; init; }

    /// <summary>What a piece counts in the ranking of the members.</summary>
    public int ContributionValue { get; init; } = 1;

    public int AdContributionAmount { get; init; }
}

public sealed record RankReward
{
    public int Rank { get; init; }
    public InventoryItemData Item { get; init; }
    public long Amount { get; init; } = 1;
}
