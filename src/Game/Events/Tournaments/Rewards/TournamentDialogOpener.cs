using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Rewards;

/// <summary>Opens the reward dialogs of a series. Each task ends when the player has seen it all.</summary>
sealed class TournamentDialogOpener(Toolbox tools, TournamentKind kind)
{
    IUiStackingService Views => tools.Get<IUiStackingService>();

    public async Task ShowThresholdRewardDialogAsync(IReadOnlyList<ItemParam> rewards, int highestThresholdRewardIndex)
    {
        var dialog = new TournamentThresholdRewardDialog(kind);
        dialog.ShowRewards(rewards, highestThresholdRewardIndex);
        await Views.AskQueuedAsync(dialog);
    }

    /// <summary>The rewards are the player's already; they fly to their counters afterwards.</summary>
    public Task ShowRankingRewardDialogAsync(IReadOnlyList<ItemParam> rewards, int leagueId, int achievedRank) =>
        tools.Get<IRewardCelebrationService>().ShowRewardCelebrationWithPelletDropsAsync(
            [.. rewards], CreateCelebration(rewards, leagueId, achievedRank));

    public Task ShowLeagueChangeDialogAsync(int newLeague, int leagueChange) =>
        Views.AskAsync(new LeagueChangeDialog(kind, newLeague, leagueChange));

    /// <summary>The winner's prizes come out of the league's trophy, all others out of a gift.</summary>
    public RewardCelebrationStepDialog CreateCelebration(IReadOnlyList<ItemParam> rewards, int league, int rank)
    {
        var tournament = tools.TournamentOf(kind).Tournament;
        if (tournament.FindLeague(league) is null)
        {
            Log.Error<TournamentDialogOpener>($"No ranking reward view asset defined for league {league}");
            league = 1;
        }
        var trophy = LeagueTrophyLoader.GetTrophyReference(kind, league, tournament.SubLeagueAmount);
        var celebration = new RewardCelebrationStepDialog { SourceIcon = rank == 1 ? trophy : "gift" };
        celebration.Add(new TournamentRankingRewardDialog(kind, league, trophy)).ShowRewards(rewards, rank);
        return celebration;
    }
}
