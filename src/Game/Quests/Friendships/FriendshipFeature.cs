/*
 * Registers the friendship services, message handlers, systems and figures with the game. Data
 * from the server, be it the game state or a cheat's answer, goes through the one NpcUpdater
 * created here. The systems then react to what has changed on the entities.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

/// <summary>Residents come out to be greeted and to get presents, and become friends level by level.</summary>
sealed class FriendshipFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new FriendshipService());
        game.Service(new FriendshipServiceInteractions());
        game.Service(new FriendshipServiceRequirementChecker());
        game.Service(new FriendshipServicePeriodUpdater());
        var updater = game.Service(new NpcUpdater());
        // The residents and the period's end are handed over in one call, as they are after a
        // draw.
        game.GameState(GameStateStep.Residents, state => updater.Set(state.Npc, state.FriendshipPeriodEndTime));
        game.Received<NpcFriendshipPointCheatResponse>(answer => updater.Update(answer.Npc));
        game.Received<NpcFriendshipPeriodRemainingTimeCheatResponse>(answer =>
            updater.UpdateFriendshipPeriod(answer.FriendshipPeriodEndTime));

        game.System<NpcTapSystem>();
        game.System<ReplaceFriendshipNpcSystem>();
        game.System<UpdateFriendshipDataViewsSystem>();
        // Each resident's own figure template gets a view with one child, and that child's
        // authoring hangs the indicator over the figure.
        foreach (var npc in game.Options.Design.Npcs)
            game.View(npc.FriendshipCharacterTemplateReference, () =>
                new NpcView(npc.View) { Children = [new() { Components = [new FriendshipDataViewAuthoring()] }] });
        FriendshipScenes.AddTo(game);
    }
}
