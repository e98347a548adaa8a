using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass;

/// <summary>One run of a season, with its record.</summary>
sealed record RunningSeason(EventParam Run, SeasonFestivalType Type)
{
    public long UnlockTime(QuestSlot slot) => (long)Run.StartTime + slot.DelayedUnlockTimer;
}

static class SeasonExtensions
{
    extension(ISeasonPassQuestsImpl seasonPass)
    {
        public RunningSeason? Running =>
            seasonPass.TryGetRunningSeasonPassEvent(out var run)
            && seasonPass.TryGetSeasonFestivalBalancingAsset(out var type)
                ? new(run, type)
                : null;

        /// <summary>The next season may begin in the very second in which this one ends.</summary>
        public bool HasEnded(RunningSeason season) => seasonPass.Running?.Run.EventId != season.Run.EventId;
    }

    extension(SeasonThreshold threshold)
    {
        public SeasonPassRewardType RewardType =>
            threshold.IsVaultLevel ? SeasonPassRewardType.FinalReward : SeasonPassRewardType.Standard;
    }
}
