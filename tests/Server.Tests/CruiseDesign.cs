/*
 * Supplies the shipped game with its cruise missions replaced by one kind that any test can
 * complete by spending coins, together with the requests for missions and a helper that does the
 * spending. Tests of simulated members start from Shipped instead, with the missions it comes
 * with.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>The shipped game on the first day of its first cruise, with one kind of mission: spending coins.</summary>
static class CruiseDesign
{
    public const int Run = 1241, Hour = 3600, Points = 60, DailyLimit = 3, Gems = 2;

    /// <summary>
    /// Must stand above Design, which is made from it, because static fields are set in textual
    /// order.
    /// </summary>
    public static readonly DesignData Shipped = DesignData.Load(Path.Combine(Sources.Root, "content")).StartingAt(17);

    public static readonly DesignData Design = Shipped.With(Shipped.Start);

    /// <summary>
    /// Runs after the field initializers, so Design exists by now. Reflection sets the property on
    /// the finished object.
    /// </summary>
    static CruiseDesign() => typeof(DesignData).GetProperty(nameof(DesignData.CruiseShipMissions))!.SetValue(
        Design, (Catalogue<CruiseShipMissionType>)
        [
            new()
            {
                Id = new(1), Name = "spending", CompletionTime = Hour, TournamentPoints = Points,
                Task = [Shipped.DailyQuests["shoppingList"].Task[0]],
                Reward = [new(Shipped.Constants.HardCurrency, Gems)],
            },
        ]);

    public static GuildCruiseShipMissionInfoRequest Info => new();

    /// <summary>
    /// Offering to buy costs nothing while the daily limit isn't reached.
    /// </summary>
    public static GuildCruiseShipMissionPickRequest Pick(int mission, bool buy = false) =>
        new() { ServerMissionId = mission, BuyMission = buy };

    public static GuildCruiseShipMissionFailRequest Fail(int mission) => new() { ServerMissionId = mission };

    public static GuildCruiseShipMissionDiscardRequest Discard(int mission) => new() { ServerMissionId = mission };

    /// <summary>
    /// The quest id is that of the kind of mission, so it stays 1 whichever mission of the pool the
    /// player holds.
    /// </summary>
    public static FinishQuestRequest Finish(bool giveUp = false) =>
        new() { QuestType = QuestType.CruiseShipQuest, QuestId = 1, Remove = giveUp };

    public static ShiftCruiseShipMissionCheatRequest Shift(int seconds) => new() { SecondsShift = seconds };

    /// <summary>Does what the mission asks for.</summary>
    public static Task SpendCoins(this TestServer server, long player = 1) => server.Inside(game =>
        game.Get<Players>()[player].Inventory.Spend([new(Design.Constants.SoftCurrency, 400)]));
}
