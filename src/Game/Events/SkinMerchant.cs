/*
 * Puts a cart on the island that opens the skin merchant's tab of the shop. AddTo registers the
 * model, a view with a collider and a gallery scene under one key, and creates the entity when the
 * setup is complete. From then on a condition over the skin sale events shows or hides the cart,
 * while Build paints its mesh.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>While skins are on sale, a cart stands on the island and leads to them.</summary>
static class SkinMerchant
{
    public const string Cart = "landmark/skin-merchant";

    public static void AddTo(GameSetup game, EventConditions conditions)
    {
        game.Model(Cart, Build);
        // The collider reaches from -1.2 to 1.2 across, 2 up and from -.8 to .8 in depth, a little
        // wider than the cart's floor of 2.2. It lies on the interactable layer so that taps can
        // find it.
        game.View(Cart, () => new ModelObject
        {
            Key = Cart,
            Components = [BoxCollider.Around(new(new(-1.2f, 0, -.8f), new(1.2f, 2, .8f)), IslandLayers.Interactable)],
        });
        game.Scene("models/skin merchant", () => new ModelView(Cart) { Width = 720, Height = 720 });
        game.WhenComplete(() =>
        {
            // Uses the key of the view registered above, so entity, view and model must go on
            // sharing it.
            var cart = game.Get<Engine.Entities.World>()
                .CreateOnSlot(Cart, WorldSlotType.SkinMerchant, seamlessZoomScale: 1).Set<PlayerOwnedTag>()
                .Set(new OpenViewOnTap(
                    _ => game.Get<IPaymentDialogService>().ShowShopDialogAsync(ShopTabIdentifier.SkinMerchant))
                {
                    ShopClickOption = ShopClickOption.SkinMerchant,
                });
            var sales = game.Options.Design.Events.Where(type => type.Kind == EventKind.SkinSaleEvent).ToList();
            // The cart stays in the world between sales and is merely hidden. Hide takes true to
            // hide, hence the negation.
            conditions.SpawnSkinMerchantCondition(sales)
                .Watch(isThere => cart.Hide(HideReasons.EventNotRunning, !isThere));
        });
    }

    /// <summary>Pots of paint and a small house that is half red and half blue, under a striped roof.</summary>
    static void Build(MeshBuilder b)
    {
        // The floor's top lies at .45 + .14 = .59, the height at which posts, house and pots are
        // set; whoever moves it must move them too.
        b.Box(0, .45f, 0, 2.2f, .14f, 1.1f, Palette.WoodLight);
        // The sign of side mirrors wheels, posts and house halves: the negative side gets the red
        // half, the other the blue one.
        foreach (var side in Parts.Sides)
        {
            b.At(side * .7f, .4f, .6f).Pitched().Cone(0, 0, 0, .38f, .38f, .1f, 12, Palette.WoodDark);
            b.At(side * .7f, .4f, -.7f).Pitched().Cone(0, 0, 0, .38f, .38f, .1f, 12, Palette.WoodDark);
            b.Box(side * 1.02f, .59f, -.4f, .09f, 1.26f, .09f, Palette.Wood);
            b.Box(side * .24f, .59f, -.1f, .47f, .42f, .5f, side < 0 ? Palette.RoofRed : Palette.RoofBlue);
        }
        // Sits on the house halves, whose top is at .59 + .42 = 1.01.
        Roofs.Gable(b.At(0, 1.01f, -.1f), .95f, .34f, .5f, Palette.Lemon, Palette.White);
        Roofs.Awning(b.At(0, 1.95f, -.55f), 2.5f, 1.3f, Palette.Orchid);
        Rgb[] paints = [Palette.Coral, Palette.Turquoise, Palette.Lemon, Palette.Violet];
        foreach (var (i, paint) in paints.Index())
        {
            // Four pots stand at -.84, -.28, .28 and .84, centred on the cart. A fifth would land
            // at 1.4, beyond the floor's edge at 1.1.
            var pot = b.At(-.84f + i * .56f, .59f, .38f);
            pot.Cone(0, 0, 0, .12f, .14f, .2f, 8, Palette.Stone);
            // The paint is a thin disc that starts at .2, the height of the pot.
            pot.Cone(0, .2f, 0, .12f, .12f, .03f, 8, paint);
        }
    }
}
