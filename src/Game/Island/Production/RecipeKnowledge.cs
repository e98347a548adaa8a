using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Island.Production;

/// <summary>Fine and instant recipes show once they mean something to the player, and then for good.</summary>
sealed class RecipeKnowledge : GameService
{
    const int SufficientLevel = 7;

    readonly Value<bool> knowsFineAndInstant = new();

    public IValue<bool> KnowsFineAndInstant => knowsFineAndInstant;

    protected override void Initialize()
    {
        Events.AddListener<InventoryChangedEvent>(_ => Check());
        Events.AddListener<RemoteKeyValueStorageUpdatedEvent>(_ => Check());
        Get<IPlayerService>().Level.Watch(_ => Check());
    }

    void Check()
    {
        var store = Get<IRemoteKeyValueStorageService>();
        knowsFineAndInstant.Current = store.Get(RemoteKeys.KnowsFineInstantRecipesKey)
            || Get<IPlayerService>().Level.Current >= SufficientLevel || Design.Recipes.Any(HasIngredient);
        if (knowsFineAndInstant.Current) store.Set(RemoteKeys.KnowsFineInstantRecipesKey, true);
    }

    bool HasIngredient(RecipeType recipe) =>
        recipe.RecipeCategory != RecipeCategory.Regular && recipe.Cost is [var main, ..]
        && Get<IPlayerInventoryService>().Amount(main.Item) > 0;
}
