/*
 * Tells a player how far they are in the season, and pays the rewards they claim on the free and
 * the premium track. Both commands begin with SeasonFeature.Require, so an ended season is closed
 * before anything is read. A claim moves LastFree or LastPremium in the player's SeasonPart, which
 * is the record of what has been taken.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.SeasonPass;

/// <summary>The two tracks of a season's rewards.</summary>
sealed class SeasonRewardFeature(SeasonFeature seasons) : Feature
{
    [Command(CommandCode.SeasonFestivalInfo)]
    SeasonFestivalInfoResponse Tell(Player player, SeasonFestivalInfoRequest request)
    {
        var season = seasons.Require(player, request.EventId);
        var standing = season.Standing(player);
        return new()
        {
            EventId = season.Run.Id, BalancingId = season.Run.Event.Value,
            Points = int.CreateSaturating(standing.Points), Pass = standing.HasPass,
            Threshold = standing.LastFree, PassThreshold = standing.LastPremium,
        };
    }

    [Command(CommandCode.ClaimSeasonFestivalRewards)]
    ClaimSeasonFestivalRewardsResponse Claim(Player player, ClaimSeasonFestivalRewardsRequest request)
    {
        var (run, season, part) = seasons.Require(player, request.EventId);
        var standing = part.Standing(player, season);
        if (request is { Threshold: SeasonStanding.None, PassThreshold: SeasonStanding.None })
            throw new Refused(StatusCode.InvalidData);
        // Checked before either track pays, so a claim for both without a pass brings nothing.
        if (request.PassThreshold != SeasonStanding.None && !standing.HasPass)
            throw new Refused(StatusCode.SeasonPassNotOwned);

        // What Due returns may differ from the threshold that was named, so its own points are
        // recorded. The mark moves even if the free track has no reward there; otherwise the
        // player could never get past it.
        if (Due(request.Threshold, standing.IsFreeUnclaimed) is { } free)
        {
            part.LastFree = free.RequiredPoints;
            if (free.ThresholdReward is { } reward) player.Inventory.Earn(reward);
        }

        if (Due(request.PassThreshold, standing.IsPremiumUnclaimed) is { } premium)
        {
            part.LastPremium = premium.RequiredPoints;
            player.Inventory.Earn(premium.ThresholdPassReward);
        }

        // The marks are read from the part because standing was taken before the claim and still
        // holds the old ones.
        return new()
        {
            EventId = run.Id, BalancingId = run.Event.Value,
            Points = int.CreateSaturating(standing.Points), Pass = standing.HasPass,
            Threshold = part.LastFree, PassThreshold = part.LastPremium,
        };

        // Any level of the vault stands for its lowest unclaimed one.
        SeasonThreshold? Due(int points, Func<SeasonThreshold, bool> isUnclaimed)
        {
            if (points == SeasonStanding.None) return null;
            var named = season.Threshold.FirstOrDefault(threshold => threshold.RequiredPoints == points)
                ?? throw new Refused(StatusCode.InvalidData);
            if (!isUnclaimed(named)) throw new Refused(StatusCode.AlreadyClaimed);
            // A match is certain, since the named threshold is itself unclaimed. Say 300 and 400
            // are vault levels and 300 is the lowest unclaimed: naming 400 pays 300. If 200, an
            // ordinary level, is still unclaimed, naming 300 is refused, so no ordinary reward is
            // skipped.
            var next = season.Threshold.First(isUnclaimed);
            if (next != named && !next.IsVaultLevel) throw new Refused(StatusCode.InvalidData);
            return standing.HasReached(next) ? next : throw new Refused(StatusCode.NotEnoughProgress);
        }
    }
}
