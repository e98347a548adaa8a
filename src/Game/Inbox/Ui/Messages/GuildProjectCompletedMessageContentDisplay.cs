using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Inbox.Ui.Messages;

/// <summary>A finished project: how hard it was, how long it took, and who gave and got what.</summary>
sealed class GuildProjectCompletedMessageContentDisplay : ARewardMessageContentDisplay<GuildProjectCompletedMessage>
{
    const int MostStars = 10;

    readonly Row difficulty = new() { Spacing = 3 };
    readonly Column members = new() { Spacing = 6 };

    public GuildProjectCompletedMessageContentDisplay() : base(GuildProjectCompletedMessage.CreateReadMessage)
    {
        AddAboveRewards(new Row { Spacing = 12, Children = [new Localizer("letters.project.difficulty"), difficulty] });
        AddAboveRewards(members);
    }

    protected override void Show(GuildProjectCompletedMessage message)
    {
        var body = message.Body;
        var project = Get<IBalancingDataService>().Current.GuildProjects.Find(new(body.BalancingId));
        if (project is not null)
        {
            Icon.Icon = project.Icon;
            Title.Shows =
                LocalizerParams.CreateText("letters.project.title", LocalizerParams.CreateText(project.NameKey()));
        }
        Date.Shows = LocalizerParams.CreateDate(body.EndTime);
        Description.Shows =
            LocalizerParams.CreateText("letters.project.text", LocalizerParams.CreateDurationFixed(body.Duration));

        difficulty.DestroyChildren();
        for (var i = 0; i < Math.Min(body.DifficultyLevel, MostStars); i++) difficulty.Add(new IconView("star", 42));

        members.DestroyChildren();
        var ownId = Get<IPlayerService>().PlayerId.Current;
        foreach (var (index, member) in body.Contribution.Index())
        {
            ItemTransaction[] rewards = index < body.ContributionReward.Count
                ? [body.ContributionReward[index].ToItemTransaction()]
                : GetRewardForRank(project?.GetDifficultyLevel(body.DifficultyLevel), member.Rank);
            members.Add(new RankRow(
                member.Rank, member.Name, member.CountryCode, member.Amount, rewards, member.PlayerId == ownId));
        }
    }

    /// <summary>For members whose reward the message doesn't name.</summary>
    ItemTransaction[] GetRewardForRank(ProjectDifficulty? level, int rank)
    {
        var planned = level?.PlayerRankingRewards.FirstOrDefault(entry => entry.Rank == rank) is { } ranked
            ? new ItemTransaction(ranked.Item, ranked.Amount)
            : level?.PlayerMinRankingReward;
        if (planned is not { } reward) return [];
        var query = BuffQuery.ForGuildProjectContributionReward(reward);
        return [reward with { Amount = BuffedValue.Rounded(query, Get<IBuffService>().Active.Current) }];
    }
}
