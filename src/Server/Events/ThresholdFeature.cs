/*
 * Turns event points from the inventory into ladder progress and prizes. List and Deliver both go
 * through Enter, which fixes the level bracket on first contact and leaves payment to Climb.
 * Progress lives in the Participation: Points is the total delivered, Threshold the highest step
 * already passed, and only steps above Threshold are paid. The walks over Steps() stop at the
 * first step out of reach, so they need steps in ascending order. Redeem works on an ended run and
 * hands the prizes back to its caller instead of granting them.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Events;

/// <summary>The ladders of events: delivered points pay every threshold that they pass.</summary>
sealed class ThresholdFeature(DesignData design, EventFeature events, RequirementChecker requirements) : Feature
{
    /// <summary>0 unless the event runs.</summary>
    public int PointsOf(Player player, Id<EventType> type) =>
        player.Get<EventState>().Running.Find(part => part.Event == type)?.Points ?? 0;

    /// <summary>
    /// Takes points that were never handed in, once the event is over, for the thresholds that they reach. Tells what
    /// went and which prizes that brings; nothing is granted yet.
    /// </summary>
    public (ItemTransaction Points, IEnumerable<ItemTransaction> Prizes) Redeem(Player player, Participation ended)
    {
        // The event must be found first, because LadderOf looks it up by index.
        if (design.Events.Find(ended.Event) is not { } type || !requirements.Meets(player, type.Requirements)
            || LadderOf(ended) is not { } ladder || FindBracket(player, ended) is not { } bracket)
            return (default, []);
        // A player who never entered starts from the free points, as Enter would have given them.
        var before = ended.LevelBracketId == 0 ? bracket.FreePoints : ended.Points;
        var held = player.Inventory.GetAmount(ladder.PointsType);
        // Whoever never opened the event has the free thresholds still to come, but held points must reach one.
        var reached = bracket.Steps().SkipWhile(step => step.Points <= ended.Threshold)
            .TakeWhile(step => step.Points <= before + held).ToList();
        // Takes just enough for the last step reached. With 30 delivered, Threshold 20, steps at
        // 20, 50 and 100 and 40 held, 70 reaches step 50: 20 are used and 20 stay in the
        // inventory.
        var used = new ItemTransaction(ladder.PointsType, reached.LastOrDefault().Points - before);
        // Zero or less means that no step was reached, or only steps that the free points cover.
        if (used.Amount <= 0)
            return (default, []);
        player.Inventory.Adjust(-used);
        return (used, reached.SelectMany(step => step.Threshold.ThresholdReward));
    }

    [Command(CommandCode.EventThresholdInfo)]
    EventThresholdInfoResponse List(Player player, EventThresholdInfoRequest request)
    {
        var parts = events.Parts(player).FindAll(part => LadderOf(part) is not null);
        // Ladders whose requirements are not met are still listed, but not entered, so their
        // bracket stays open.
        foreach (var part in parts.Where(part => requirements.Meets(player, design.Events[part.Event].Requirements)))
            Enter(player, part);
        return new() { Threshold = { parts.Select(part => part.ToThresholdParam()) } };
    }

    [Command(CommandCode.DeliverEventThresholdPoints)]
    DeliverEventThresholdPointsResponse Deliver(Player player, DeliverEventThresholdPointsRequest request)
    {
        var part = events.PartIn(player, request.EventId);
        requirements.Require(player, design.Events[part.Event].Requirements);
        // 0 is allowed and delivers as much as possible.
        if (request.PointsToDeliver < 0)
            throw new Refused(StatusCode.InvalidInventoryItemAmount);
        // Enter may raise part.Points by the free points, so the room left is worked out only
        // afterwards. It also refuses an event without a ladder, which the next line relies on.
        var bracket = Enter(player, part);
        var item = LadderOf(part)!.PointsType;
        // The second limit keeps the new total within an int, and makes the cast below lossless.
        var amount = Math.Min(bracket.Deliverable(player.Inventory.GetAmount(item)), int.MaxValue - part.Points);
        if (request.PointsToDeliver > 0)
            amount = Math.Min(amount, request.PointsToDeliver);
        if (amount <= 0)
            throw new Refused(StatusCode.NotEnoughResources);
        player.Inventory.Spend(new ItemTransaction(item, amount));
        Climb(player, part, bracket, part.Points + (int)amount);
        return new() { Threshold = part.ToThresholdParam() };
    }

    /// <summary>Pays nothing: what the points pass counts as collected.</summary>
    [Command(CommandCode.SetEventThresholdPointsCheat)]
    SetEventThresholdPointsCheatResponse SetPoints(Player player, SetEventThresholdPointsCheatRequest request)
    {
        if (request.Points < 0)
            throw new Refused(StatusCode.InvalidInventoryItemAmount);
        var part = events.PartIn(player, request.EventId);
        var bracket = BracketOf(player, part);
        // With the bracket set, a later Enter does not pay the free points on top.
        part.LevelBracketId = bracket.LevelBracketId;
        part.Points = request.Points;
        // The highest step passed, or 0 if none: 60 points with steps at 20, 50 and 100 give 50.
        // Lowering the points lowers this too, so the steps above it can be paid again.
        part.Threshold = (int)bracket.Steps().TakeWhile(step => step.Points <= part.Points).LastOrDefault().Points;
        player.Report(new EventPointsReached(part.Event, part.Points));
        return new() { Threshold = part.ToThresholdParam() };
    }

    ThresholdEventType? LadderOf(Participation part) =>
        design.ThresholdEvents.Find(design.Events[part.Event].ThresholdEventId);

    /// <summary>
    /// A bracket fixed earlier wins, even if the player has since outgrown it. Otherwise the
    /// requirements choose one.
    /// </summary>
    EventLevelBracket? FindBracket(Player player, Participation part) =>
        LadderOf(part)?.FindBracket(part.LevelBracketId)
        ?? LadderOf(part)?.PredictBracket(wanted => requirements.Meets(player, wanted));

    EventLevelBracket BracketOf(Player player, Participation part) =>
        FindBracket(player, part) ?? throw new Refused(StatusCode.InvalidEventId);

    /// <summary>The first contact fixes the bracket, and pays its free thresholds.</summary>
    EventLevelBracket Enter(Player player, Participation part)
    {
        var bracket = BracketOf(player, part);
        if (part.LevelBracketId == 0)
            Climb(player, part, bracket, bracket.FreePoints);
        part.LevelBracketId = bracket.LevelBracketId;
        return bracket;
    }

    static void Climb(Player player, Participation part, EventLevelBracket bracket, int points)
    {
        // Progress only grows here. Without free points, Enter ends at this line and nothing is
        // reported.
        if (points <= part.Points)
            return;
        // From Threshold 20 to 120 points, steps at 50 and 100 are both paid and Threshold becomes
        // 100.
        var passed = bracket.Steps().SkipWhile(step => step.Points <= part.Threshold)
            .TakeWhile(step => step.Points <= points).ToList();
        player.Inventory.Earn(passed.SelectMany(step => step.Threshold.ThresholdReward));
        part.Points = points;
        if (passed.Count > 0)
            part.Threshold = (int)passed[^1].Points;
        player.Report(new EventPointsReached(part.Event, points));
    }
}
