using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression;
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
        if (Get<IBalancingDataService>().Current.GuildProjects.Find(new(body.BalancingId)) is { } project)
            Icon.Icon = project.Icon;
        Date.Shows = LocalizerParams.CreateDate(body.EndTime);
        Description.Shows =
            LocalizerParams.CreateText("letters.project.text", LocalizerParams.CreateDurationFixed(body.Duration));

        difficulty.DestroyChildren();
        for (var i = 0; i < Math.Min(body.DifficultyLevel, MostStars); i++) difficulty.Add(new IconView("star", 42));

        members.DestroyChildren();
        var ownId = Get<IPlayerService>().PlayerId.Current;
        foreach (var (index, member) in body.Contribution.Index())
        {
            var rewards = body.ContributionReward.Skip(index).Take(1).Select(item => item.ToItemTransaction());
            members.Add(new RankRow(
                member.Rank, member.Name, member.CountryCode, member.Amount, rewards, member.PlayerId == ownId));
        }
    }
}
