/*
 * Plugs the piggy bank into the game. The service gets the bank from the game state, and the HUD
 * button, its condition and the last chance dialog all work from that one service. The scenes
 * bring the server to a known state before they create the dialog, so that it can be looked at
 * with few, many or very many gems.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.PiggyBanks;

/// <summary>A pig on the HUD that orders fill with gems, and that the store sells.</summary>
sealed class PiggyBankFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var bank = game.Service(new PiggyBankService());
        game.GameState(GameStateStep.PiggyBank, state => bank.SetPiggyBankData(state.PiggyBank));
        game.AfterLogin("PiggyBankLastChance", () =>
        {
            // Its dialog waits for the player; the steps after it shall not.
            Guard.InBackground(bank.OpenLastChanceDialogIfPossibleAsync);
            return Task.CompletedTask;
        });
        game.Hud(HudPlace.RightRail, 40, CreateButton, () => new HasActivePiggyBankCondition(game.Stage.Events, bank));
        game.PayoutDialog("piggyBank", () => new PiggyBankPayoutDialog());
        PiggyBankPictures.AddTo(game.Get<Portraits>());

        game.Scene("piggy/begun", () => DialogSceneAsync(game, gems: 35));
        game.Scene("piggy/for sale", () => DialogSceneAsync(game, gems: 145));
        game.Scene("piggy/full", () => DialogSceneAsync(game, gems: 999));
        game.Scene("piggy/info", () => new PiggyBankInfoDialog());
        game.Scene("piggy/payout", () => new PiggyBankPayoutDialog());
    }

    /// <summary>
    /// Starts switched off, and its HUD condition is registered beside it. The added component
    /// reports to the button whether it is in sight, without which no gems would ever fly.
    /// </summary>
    static PiggyBankHudButton CreateButton()
    {
        var button = new PiggyBankHudButton { Active = false };
        button.Add(new PiggyBankAnimatedGridElement(button));
        return button;
    }

    /// <summary>
    /// The order matters: the event has to run before there is a bank to fill, and clearing comes
    /// before adding, so a scene opened twice doesn't pile up gems. Price and bank are fetched
    /// last, so that the dialog finds both. Needs a design that names PiggyBankGems.
    /// </summary>
    static async Task<UiNode> DialogSceneAsync(GameSetup game, int gems)
    {
        var (design, network) = (game.Options.Design, game.Get<INetworkService>());
        await game.RunEventAsync(design.Events["piggyBank"].Id);
        await network.SendNetworkMessageAsync(new ClearPiggyBankCheatRequest());
        var earned = new ItemTransaction(design.Constants.PiggyBankGems!.Value, gems).ToItemParam();
        await network.SendNetworkMessageAsync(new AddItemsCheatRequest { Item = { earned } });
        await game.Get<IPaymentOfferService>().RequestOfferInfoAsync();
        await game.Get<IPiggyBankService>().GetPiggyBankInfoAsync();
        return new PiggyBankDialog();
    }
}
