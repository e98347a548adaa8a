/*
 * Carries a player's season state forward whenever something asks for it. CatchUp, certain facts,
 * Require and the refresh command lead to Review, which compares the run that is open now with the
 * SeasonPart kept in SeasonState. If they differ, End pays out the old part before a new one
 * begins. SeasonSlots then changes the quests, whose list goes to quests.Push, and SeasonLetters
 * writes the messages. Code that acts on the open season, such as claiming rewards, gets it from
 * Require and so works on reviewed state.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Inbox;
using Kestrel.Tidewood.Server.Progression;
using Kestrel.Tidewood.Server.Quests.Tasks;

namespace Kestrel.Tidewood.Server.SeasonPass;

/// <summary>Takes each player from one season to the next, and keeps the season's tasks up to date.</summary>
sealed class SeasonFeature(
    DesignData design, Clock clock, Calendar calendar, RequirementChecker requirements, QuestEngine quests,
    InboxFeature inbox) : Feature
{
    /// <summary>How many thresholds a sample world has reached.</summary>
    const int SampleThresholds = 4;

    readonly SeasonSlots slots = new(design, clock, calendar, requirements, quests.Progress);
    readonly SeasonLetters letters = new(inbox);

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        design.Start.TakesPartInEvents ? [new("season points", GiveSamplePoints)] : [];

    public override void CatchUp(Player player) => Review(player);

    /// <summary>
    /// The start or end of an event can change which run OpenRun finds, and a new level or finished
    /// quest can change which requirements the player meets.
    /// </summary>
    public override void OnFact(Player player, Fact fact)
    {
        if (fact is EventBegan or EventEnded or LevelReached or QuestFinished) Review(player);
    }

    /// <summary>Refuses any id but that of the season that is open to the player.</summary>
    public RunningSeason Require(Player player, int runId)
    {
        // A running id can still be refused: if runs 7 and 9 are both open to the player and the
        // event of 7 comes first in the content, Review returns 7 and a request for 9 fails.
        requirements.Require(player, design.Events[calendar.RequireRunning(runId).Event].Requirements);
        return Review(player) is { } season && season.Run.Id == runId
            ? season
            : throw new Refused(StatusCode.InvalidEventId);
    }

    /// <summary>Starts one quest, or all of a type. One that is started already stays as it is.</summary>
    [Command(CommandCode.StartSeasonFestivalQuests)]
    StartSeasonFestivalQuestsResponse Start(Player player, StartSeasonFestivalQuestsRequest request)
    {
        // A quest id of 0 selects by type; any other id selects that quest and the type is
        // ignored.
        var named = player.Quests.Quests.FindAll(quest =>
            quest.IsSeasonal && (request.QuestId == 0 ? quest.Type == request.QuestType : quest.Id == request.QuestId));
        if (named.Count == 0) throw new Refused(StatusCode.InvalidQuestId);

        named.ForEach(quest => quests.Progress.Start(player, quest));
        return new() { Quest = { quests.ToParams(named) } };
    }

    [Command(CommandCode.RefreshSeasonFestivalQuestsCheat)]
    RefreshSeasonFestivalQuestsCheatResponse DrawAnew(Player player, RefreshSeasonFestivalQuestsCheatRequest request)
    {
        // The old quests must go first, because Review draws only for slots that hold none.
        // LeftOver is cleared since Withdraw leaves it alone: an old id in it would make the next
        // Review withdraw the same quest if it was drawn again.
        quests.Push(player, SeasonSlots.Withdraw(player, _ => true));
        (Review(player) ?? throw new Refused(StatusCode.EventIsNotRunning)).Part.LeftOver.Clear();
        return new() { Quest = { quests.ToParams(player.Quests.Quests.Where(quest => quest.IsSeasonal)) } };
    }

    RunningSeason? Review(Player player)
    {
        var state = player.Get<SeasonState>();
        var run = OpenRun(player);
        // With no open run, run?.Id is null and differs from any stored id, so the old part ends
        // then too. Current is cleared before End, so a Review during the payout finds no old part
        // to pay twice.
        if (state.Current is { } ended && ended.RunId != run?.Id)
        {
            state.Current = null;
            End(player, ended);
        }

        if (run is null) return null;

        state.Current ??= new() { RunId = run.Id, Event = run.Event };
        var season = new RunningSeason(run, design.SeasonOf(design.Events[run.Event])!, state.Current);
        quests.Push(player, slots.Review(player, season));
        // Sent once per part. With an end at 1000 and an offset of 200, the first review at 800 or
        // later sends it.
        if (!season.Part.IsWarnedOfEnd && clock.Now >= run.End - season.Type.EndWarningMessageTimeOffset)
        {
            season.Part.IsWarnedOfEnd = true;
            letters.WarnOfEnd(player, run);
        }

        return season;
    }

    /// <summary>Of several, the first in the content: the client chooses alike.</summary>
    EventRun? OpenRun(Player player) => design.Events
        .Where(type => design.SeasonOf(type) is not null && requirements.Meets(player, type.Requirements))
        .Select(type => calendar.RunOf(type.Id)).FirstOrDefault(run => run is not null);

    /// <summary>Nothing that was earned is lost, and nothing counts in the next run.</summary>
    void End(Player player, SeasonPart part)
    {
        var completed = player.Quests.Quests
            .Where(quest => quest is { IsSeasonal: true, State: QuestStateType.Completed });
        // The query runs here, while the quests are still in the list and Completed; after
        // Withdraw it would find none. Their rewards must also arrive before the standing is
        // taken, as they may contain points that reach another threshold.
        player.Inventory.Adjust([.. completed.SelectMany(quest => quests.Progress.RecordOf(quest)?.Reward ?? [])]);
        quests.Push(player, SeasonSlots.Withdraw(player, _ => true));
        if (design.SeasonOf(design.Events.Find(part.Event)) is not { } season) return;

        var standing = part.Standing(player, season);
        // The earlier time counts: an end at 1000 reviewed at 1200 gives 1000, while a season that
        // closes to the player at 900 gives 900. If the calendar no longer knows the run, it is
        // now.
        letters.SendUnclaimed(player, part, Math.Min(calendar.Find(part.RunId)?.End ?? clock.Now, clock.Now),
            [.. standing.Claimable(season)]);
        if (standing.HasPass) letters.SendVault(player, season, standing);
        // Points and pass live in the inventory, not in the part, so whatever stayed would count
        // in the next run.
        foreach (var item in new[] { season.PointsType, season.PassType })
            player.Inventory.Adjust(new ItemTransaction(item, -player.Inventory.GetAmount(item)));
    }

    void GiveSamplePoints(Player player)
    {
        if (Review(player) is not { Type: var season }) return;
        // With thresholds at 10, 20, 30, 40 and 50 this gives 40 points; with fewer than four, the
        // last one decides.
        var points = season.Threshold.Take(SampleThresholds).Last().RequiredPoints;
        player.Inventory.Adjust(new ItemTransaction(season.PointsType, points));
    }
}
