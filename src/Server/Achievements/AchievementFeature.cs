/*
 * Keeps each player's progress in the achievements of the design, and pays a level's rewards when
 * the player claims it. Facts arrive through OnFact, AchievementTasks turns them into a value, and
 * Advance stores it as Best if it is higher. ToParam derives what a client sees from Best and
 * ClaimedLevels, so nothing claimable is stored. CatchUp reports the day's first connection as a
 * fact of its own, which comes back through OnFact like the others.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Progression;
using static Kestrel.Tidewood.Design.TimeUnits;

namespace Kestrel.Tidewood.Server.Achievements;

/// <summary>Medals. Everything counts from the first day; they are told and paid once the feature is open.</summary>
sealed class AchievementFeature(DesignData design, Clock clock, IClients clients) : Feature
{
    readonly AchievementTasks tasks = new(design, clock);

    public override HookOrder Order => HookOrder.Goals;

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp => design.Achievements.Select(type =>
        new SetUpStep<Player>($"achievement {type.Id.Value}", player =>
            player.Get<AchievementState>().Of(type).Best = tasks.Read(player, type.AchievementLevel[0])));

    public override void CatchUp(Player player)
    {
        if (design.Achievements.Count == 0 || !clients.IsConnected(player.Id)) return;
        var today = clock.Now / Day;
        if (today <= player.Get<AchievementState>().LastDay) return;
        // The new fact compares with the old LastDay, so that may change only afterwards. With
        // LastDay 19000, day 19001 is in a row; day 19003 isn't, and starts the streak again at 1.
        player.Report(new DayBegun(IsInARow: today == player.Get<AchievementState>().LastDay + 1));
        player.Get<AchievementState>().LastDay = today;
    }

    public override void OnFact(Player player, Fact fact)
    {
        foreach (var type in design.Achievements)
        {
            var progress = player.Get<AchievementState>().Of(type);
            // The first level's task stands for the whole achievement; higher levels differ here
            // only in target and rewards. Null leaves the progress alone.
            if (tasks.After(fact, player, type.AchievementLevel[0], progress) is { } value)
                Advance(player, type, value);
        }
        // Until the unlock ToParam calls nothing claimable, so Advance has pushed nothing. This
        // makes up for it, with the first earned achievement only.
        if (fact == new FeatureUnlocked(FeatureUnlockType.Achievements)
            && Params(player).FirstOrDefault(achievement => achievement.CanBeClaimed) is { } earned)
            player.Push(new AchievementNotification { Achievement = earned });
    }

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.AchievementCanBeClaimed = Params(player).Any(achievement => achievement.CanBeClaimed);

    [Command(CommandCode.AchievementInfo)]
    AchievementInfoResponse List(Player player, AchievementInfoRequest request)
    {
        var all = Params(player).ToList();
        return new() { Achievements = { all }, AchievementCanBeClaimed = all.Exists(each => each.CanBeClaimed) };
    }

    [Command(CommandCode.ClaimAchievement)]
    ClaimAchievementResponse Claim(Player player, ClaimAchievementRequest request)
    {
        var type = Find(request.AchievementId);
        player.RequireFeature(FeatureUnlockType.Achievements);
        var achievement = ToParam(player, type);
        // Finished without being claimable can only mean that the last level is claimed already.
        if (!achievement.CanBeClaimed)
            throw new Refused(achievement.Finished ? StatusCode.AlreadyClaimed : StatusCode.NotEnoughProgress);

        // One claim takes one level. Best stays, so if it also meets the next target, that level
        // can be claimed at once.
        player.Get<AchievementState>().Of(type).ClaimedLevels = achievement.Level;
        player.Inventory.Earn(type.GetAchievementLevelType(achievement.Level)!.Rewards);
        player.Report(new AchievementClaimed(type.Id, achievement.Level));
        return new();
    }

    [Command(CommandCode.AddAchievementProgressCheat)]
    AddAchievementProgressCheatResponse AddProgress(Player player, AddAchievementProgressCheatRequest request)
    {
        var type = Find(request.BalancingId);
        if (request.Amount < 0) throw new Refused(StatusCode.InvalidData);
        Advance(player, type, player.Get<AchievementState>().Of(type).Best + request.Amount);
        return new();
    }

    AchievementType Find(long id) => design.Achievements.FirstOrDefault(type => type.Id.Value == id)
        ?? throw new Refused(StatusCode.InvalidAchievementId);

    void Advance(Player player, AchievementType type, long value)
    {
        var progress = player.Get<AchievementState>().Of(type);
        // Best never falls here: a broken streak or spent resource yields a lower value, which
        // ends at this line.
        if (value <= progress.Best) return;
        // Must be read before Best changes, as only the step to claimable is pushed. With a target
        // of 10, going from 9 to 10 notifies and from 10 to 11 doesn't.
        var wasClaimable = ToParam(player, type).CanBeClaimed;
        progress.Best = value;
        if (!wasClaimable && ToParam(player, type) is { CanBeClaimed: true } earned)
            player.Push(new AchievementNotification { Achievement = earned });
    }

    IEnumerable<AchievementParam> Params(Player player) => design.Achievements.Select(type => ToParam(player, type));

    AchievementParam ToParam(Player player, AchievementType type)
    {
        var progress = player.Get<AchievementState>().Of(type);
        var last = type.GetAchievementMaxLevel();
        // The next level to claim, or the last once all are claimed: of 3 levels, 1 claimed gives
        // 2, and 3 claimed gives 3.
        var level = Math.Min(progress.ClaimedLevels + 1, last);
        // A level missing from the design has a null target, and comparing with null is false, so
        // it can't be claimed.
        var canBeClaimed = progress.ClaimedLevels < last && player.HasFeature(FeatureUnlockType.Achievements)
            && progress.Best >= type.GetAchievementLevelType(level)?.GetAchievementTargetAmount(design);
        return new()
        {
            Id = type.Id.Value,
            Level = level,
            Progress = (int)Math.Min(progress.Best, int.MaxValue),
            Finished = progress.ClaimedLevels >= last || (canBeClaimed && level == last),
            CanBeClaimed = canBeClaimed,
            NotStarted = progress.Best == 0,
        };
    }
}
