using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>When the player may fill crates on another island.</summary>
sealed class VisitorHelp : GameService
{
    /// <summary>Whether the visited player is a guild mate. Newcomers can't help yet.</summary>
    public bool IsWelcome => Get<IVisitOtherPlayerService>().Visited?.GuildMember is { } host
        && host.GuildId == Get<IGuildService>().CurrentGuild?.GuildId
        && !Get<IGuildMemberManagement>().IsMemberInProbation(Get<IPlayerService>().PlayerId.Current);

    /// <summary>
    /// Says when the player can help with such boards again; null unless they have done so as often as a day allows.
    /// </summary>
    public LocalizerParams? LimitOf(OrderboardSlotType board)
    {
        var counters = Get<IPlayerActionCountersService>();
        return Design.PlayerActionCounters.Find(board.ProvideOrderHelpActionCounterId) is { } helps
            && counters.IsActionLimitReached(helps)
                ? CreateText(
                    "orders.help.limit", CreateDurationFixed(counters.GetTimeInSecondsUntilNextReset(helps.Id.Value)))
                : null;
    }
}
