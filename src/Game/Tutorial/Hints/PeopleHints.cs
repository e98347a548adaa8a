using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

static class PeopleHints
{
    public static void AddTo(GameSetup game) => game.QuestGuidance(Hint.Called("greet", GreetAsync));

    static async Task<bool> GreetAsync(GuidanceController hint) =>
        hint.FindGreetableNpcCondition(out var resident)
        && hint.Get<INpcService>().Find(resident)?.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity is { } figure
            ? await hint.ShowThingAsync(figure)
            : hint.Tell("hints.nobodyToGreet");
}
