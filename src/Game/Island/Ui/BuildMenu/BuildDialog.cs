using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Shows what can be built, and puts into the player's hand what is chosen.</summary>
sealed class BuildDialog : View<bool>
{
    BuildDialogLayout layout = null!;

    protected override void OnCreated()
    {
        layout = new(ChooseAsync);
        layout.Tabs.Changed = tab =>
        {
            layout.Cards.Items = Get<BuildingOffers>().In((BuildingCategory)tab);
            layout.Cards.Scroll = 0;
        };
        Add(layout);
        layout.Tabs.Open = (int)Get<BuildingSeries>().Category;
    }

    protected override void OnEnabled() => Watch(Get<SeenBuildings>().News, _ =>
    {
        for (var tab = 0; tab < layout.News.Count; tab++)
            layout.News[tab].Count = Get<BuildingOffers>().In((BuildingCategory)tab).Count(offer => offer.IsNew);
    });

    /// <summary>Where there is no room, the menu stays open.</summary>
    Task ChooseAsync(BuildingCard card)
    {
        if (Get<BuildingOffers>().ObstacleFor(card.Item) is { } obstacle) obstacle.Tell(card);
        else if (Get<BuildingSeries>().Begin(card.Item)) Complete(true);
        return Task.CompletedTask;
    }
}
