using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Island.Production;

/// <summary>Fine and instant recipes show once they mean something to the player, and then for good.</summary>
sealed class FineOrInstantRecipeOwnerChecker : GameService
{
    const int NeededPlayerLevel = 7;

    readonly Value<bool> canShow = new();
    bool isListening;

    public IValue<bool> CanShowFineOrInstantRecipes => canShow;

    /// <summary>Call once the player's whole state is there.</summary>
    public void StartListening()
    {
        isListening = true;
        Check();
    }

    /// <summary>While a state arrives, the level and the items may still be those of the previous account.</summary>
    public void StopListening() => isListening = false;

    protected override void Initialize()
    {
        Events.AddListener<InventoryChangedEvent>(_ => Check());
        Get<IPlayerService>().PlayerLevel.Watch(_ => Check());
    }

    void Check()
    {
        if (!isListening) return;
        var store = Get<IRemoteKeyValueStorageService>();
        var isKnown = store.Get(RemoteKeys.KnowsFineInstantRecipesKey);
        canShow.Current = isKnown
            || Get<IPlayerService>().PlayerLevel.Current >= NeededPlayerLevel || Design.Recipes.Any(HoldsMainCost);
        if (!canShow.Current) return;
        StopListening();
        if (!isKnown) store.Set(RemoteKeys.KnowsFineInstantRecipesKey, true);
    }

    bool HoldsMainCost(RecipeType recipe) =>
        recipe.RecipeCategory != RecipeCategory.Regular && recipe.MainCostItem is { } main
        && Get<IPlayerInventoryService>().GetAmount(main) > 0;
}
