/*
 * Plugs the lucky treats into the game: services, handlers for the server's answers, work after
 * login, the island's systems, models and scenes. AddTo only registers these; handlers and scenes
 * do their work when they are called. The handlers pass what the server reports on to the services
 * for counters and names, which LuckyTreatService reads.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.LuckyTreats.Ui;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats;

/// <summary>The dog on Parrot Key, and what he digs up for treats.</summary>
sealed class LuckyTreatFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var treats = game.Service(new LuckyTreatService());
        game.Service(new CommunityLuckyTreatInboxRewardChecker());
        // CanClaimLuckyTreat goes by the counters, so the one in the answer has to be stored for
        // the limit to take effect.
        game.Received<ClaimLuckyTreatResponse>(answer =>
            game.Get<IPlayerActionCountersService>().SetPlayerActionCounter(answer.ActionCounter));
        game.Received<ChangeLuckyTreatDogNameResponse>(answer =>
        {
            // An answer without a dog leaves the name as it was.
            if (answer.Dog is { } dog) game.Get<IRenamableObjectService>().UpdateRenamable(dog.Renamable, dog.Name);
        });
        game.AfterLogin("LuckyTreat", () =>
        {
            // Claiming letters can take several requests. In the background it doesn't hold up the
            // login, which gets a finished task at once.
            Guard.InBackground(treats.ClaimCommunityLuckyTreatInboxMessageIfAvailableAsync);
            return Task.CompletedTask;
        });
        LuckyTreatSystemGroup.AddTo(game);
        DogModels.AddTo(game);
        AddScenes(game);
    }

    static void AddScenes(GameSetup game)
    {
        game.Scene("doghouse/dialog", () => new LuckyTreatDialog());
        game.Scene("doghouse/stocked", async Task<UiNode> () =>
        {
            var treat = game.Get<ILuckyTreatService>().RegularLuckyTreatResourceBalancingAsset;
            var gift = new AddItemsCheatRequest { Item = { new ItemTransaction(treat.Item, 7).ToItemParam() } };
            // Awaited before the dialog is built, so that the request for seven treats goes ahead
            // of it.
            await game.Get<INetworkService>().SendNetworkMessageAsync(gift);
            return new LuckyTreatDialog();
        });
        game.Scene("doghouse/name", () => new ChangeDogNameDialog());
        game.Scene("doghouse/info", LuckyTreatDialog.CreateInfo);
        game.Scene("doghouse/community", LuckyTreatDialog.CreateCommunityClaim);
        game.Scene("models/doghouse", () => new ModelView(DoghouseView.Key) { Width = 720, Height = 720 });
    }
}
