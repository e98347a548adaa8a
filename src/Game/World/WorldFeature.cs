/*
 * Registers the models, portraits, input maps, services and systems that the island features build
 * on. AddTo runs once through its list during setup and keeps nothing itself; what it registers
 * does the work later.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Models;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.World;

/// <summary>What every island needs: its modes and the player's input.</summary>
sealed class WorldFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Models(IslandModels.AddTo);
        game.Get<Portraits>().Arrange = IslandModels.OnMeadow;
        GoodsIcons.AddTo(game.Get<Portraits>());
        Chests.AddIconsTo(game.Get<Portraits>());
        ModelScenes.AddTo(game);

        game.InputMap(IslandInput.Common);
        game.InputMap(IslandInput.Navigation);
        game.Service(new MapsBlockedByDialogs(game.All<BlockedByDialogs>()));
        game.System<DisableInputWhenDialogOpenSystem>();
        // Comes after the map has been added above, since it makes that map the active one.
        game.Get<IInputService>().SwitchActiveInputActionMap(IslandInput.Navigation);

        game.Service<ITidewoodGlobalsService>(new TidewoodGlobalsService());
        game.Service(new TemplateAssetReferenceService());
        // The lambda looks the service up only when the scene is made, not during setup.
        game.Scene("developer/frames", () => game.Get<ITemplateAssetReferenceService>().SimpleFpsCounter());
        game.System<SyncManagedTidewoodGlobalsToEcsSystem>();
        game.System<TidewoodFlagDataSyncSystem>();
        game.System<TidewoodFlagDisableSystem>();
    }
}
