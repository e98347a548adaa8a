/*
 * Registers the hints for greeting residents and for helping guild members. Each says in floating
 * text, and answers false, when there is nobody to greet or to help. Helping ends in the guild
 * dialog, which also opens for a player without a guild.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

static class PeopleHints
{
    public static void AddTo(GameSetup game)
    {
        game.QuestGuidance(Hint.Called("greet", GreetAsync));
        game.QuestGuidance(Hint.Called("help", HelpAsync));
    }

    /// <summary>
    /// A resident without a figure in the world is treated like none at all.
    /// </summary>
    static async Task<bool> GreetAsync(GuidanceController hint) =>
        hint.FindGreetableNpcCondition(out var resident)
        && hint.Get<INpcService>().Find(resident)?.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity is { } figure
            ? await hint.ShowThingAsync(figure)
            : hint.Tell("hints.nobodyToGreet");

    /// <summary>The list of members opens where somebody needs help.</summary>
    static async Task<bool> HelpAsync(GuidanceController hint)
    {
        if (!hint.IsPlayerInGuildCondition()) return await hint.ShowGuildAsync();
        var wait = hint.Get<IGuildMemberManagement>()
            .GetRemainingProbationTimeInSeconds(hint.Get<IPlayerService>().PlayerId.Current);
        // During probation the remaining time is told instead of opening the dialog.
        if (wait > 0)
            return hint.Tell(
                hint.Get<IGuildService>().UnlockAfterProbationLocaKey, LocalizerParams.CreateDurationFixed(wait));
        var help = hint.Get<IGuildHelpService>();
        // This can be null when no requests are known, and then the dialog opens all the same. An
        // empty list gives false, and so the message.
        var isAnybodyAsking = help.OrderHelpParams?.Any(request =>
            help.DoesOtherPlayerHaveFulfillableHelpRequests(request.PlayerId, IGuildHelpService.AnyBoard));
        return isAnybodyAsking == false ? hint.Tell("hints.nobodyNeedsHelp") : await hint.ShowGuildAsync();
    }
}
