using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

static class PeopleHints
{
    public static void AddTo(GameSetup game)
    {
        game.QuestGuidance(Hint.Called("greet", GreetAsync));
        game.QuestGuidance(Hint.Called("help", HelpAsync));
    }

    static async Task<bool> GreetAsync(GuidanceController hint) =>
        hint.FindGreetableNpcCondition(out var resident)
        && hint.Get<INpcService>().Find(resident)?.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity is { } figure
            ? await hint.ShowThingAsync(figure)
            : hint.Tell("hints.nobodyToGreet");

    /// <summary>The list of members opens where somebody needs help. Newcomers aren't told who does.</summary>
    static async Task<bool> HelpAsync(GuidanceController hint)
    {
        var help = hint.Get<IGuildHelpService>();
        return hint.IsPlayerInGuildCondition() && help.OrderHelpParams is { } requests && !requests.Any(request =>
            help.DoesOtherPlayerHaveFulfillableHelpRequests(request.PlayerId, IGuildHelpService.AnyBoard))
                ? hint.Tell("hints.nobodyNeedsHelp")
                : await hint.ShowGuildAsync();
    }
}
