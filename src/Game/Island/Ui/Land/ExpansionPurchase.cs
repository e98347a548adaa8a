/*
 * Holds the steps of a land purchase, which a caller takes in order: ConfirmAsync asks the player,
 * CheckAsync tests requirements and costs, and UnlockAsync buys. The list from CheckAsync must be
 * passed on to UnlockAsync, which hands it to the ground service. UnlockAsync uses the stage and
 * the camera rather than a dialog, so it can run after the dialog has closed.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Sparks;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Island.Ui.Land;

/// <summary>The steps of buying an expansion. The last of them outlives the dialog.</summary>
sealed class ExpansionPurchase : GameService
{
    const int BurstsAround = 6;

    /// <summary>
    /// Costs with an amount of 0 are left out of the question.
    /// </summary>
    public static ConfirmDialog CreateConfirmDialog(Expansion next) => new("land.confirm")
    {
        Picture = "island",
        Details = [.. next.Cost.Where(cost => cost.Amount != 0).Select(cost => new ItemAmountDisplay(cost))],
    };

    /// <summary>A guidance that leads the player here isn't interrupted by a question.</summary>
    public async Task<bool> ConfirmAsync(Expansion next) =>
        Get<ITutorialService>().IsNonWaitingTutorialGuidanceActive
        || await Get<IUiStackingService>().AskAsync(CreateConfirmDialog(next));

    /// <summary>What the player lacks and has agreed to pay in gems; null if the land can't be bought.</summary>
    public async Task<List<ItemTransaction>?> CheckAsync(Expansion next)
    {
        if (!next.Requirements.All(wanted => wanted.AreMet(Get<IPlayerFacts>()))) return null;
        // The check fills this list while it runs. An empty list therefore means that nothing is
        // lacking, which callers must tell apart from null.
        List<ItemTransaction> missing = [];
        var costs = Get<IRequirementService>().PlayerInventory.InventoryItemsAvailableRequirementCheck(next.Cost);
        return await costs.WithMissingItems(missing).IsMetAsync() ? missing : null;
    }

    public async Task UnlockAsync(Id<BuildingGroundType> groundId, int expansion, List<ItemTransaction> missing)
    {
        var grounds = Get<IBuildingGroundService>();
        var ground = grounds[groundId].Current;
        var middle = ground.MiddleOf(ground[expansion]);
        Get<IGameCamera>().Focus(middle, ZoomMode.ZoomInOnly);
        // An empty answer means success; any other text counts as a refusal and shows a general
        // message over the land.
        if (await grounds.UnlockExpansionAsync(expansion, groundId, missing) == "")
        {
            await PlayEffectAsync(ground.Type.ExpansionDefinition, middle);
            return;
        }
        var refusal = LocalizerParams.CreateText("refusals.other");
        Get<IFloatingTextService>().ShowText(Get<WorldCamera>().ToWindow(middle).Point, refusal);
    }

    /// <summary>
    /// Plays one burst in the middle, then six around it, one after another with a short pause
    /// before each.
    /// </summary>
    async Task PlayEffectAsync(ExpansionBlockerDefinition blocker, Vector3 middle)
    {
        Get<IAudioService>().Play("unlock", middle);
        Stage.Root.Add(ParticleBursts.Of(blocker.UnlockedVfx, middle));
        for (var i = 0; i < BurstsAround; i++)
        {
            await Loop.Delay(.07);
            // SinCos returns the sine first, so the ring starts along z: i = 0 gives (0, 1), and i
            // = 1, at 60 degrees, about (.87, .5).
            var (x, z) = MathF.SinCos(i * MathF.Tau / BurstsAround);
            // A third of the blocker's size is the reach: with a Width of 6, a burst lies at most
            // 2 from the middle along x.
            var aside = new Vector3(x * blocker.Width, 0, z * blocker.Height) / 3;
            Stage.Root.Add(ParticleBursts.Of(blocker.UnlockedVfx, middle + aside));
        }
    }
}
