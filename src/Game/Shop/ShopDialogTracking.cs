using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>A click on the button begins a tracked visit to the shop.</summary>
public sealed class ShopDialogClickedTracking(Pressable button, ShopClickOption shopClickOption) : Component
{
    protected override void OnEnabled() => button.Clicked += Track;

    protected override void OnDisabled() => button.Clicked -= Track;

    void Track() => Get<IShopTrackingService>().ShopClicked(shopClickOption);
}

/// <summary>A click on the button is tracked as leaving the shop.</summary>
public sealed class ShopDialogQuitTracking(Pressable button) : Component
{
    protected override void OnEnabled() => button.Clicked += Track;

    protected override void OnDisabled() => button.Clicked -= Track;

    void Track() => Get<IShopTrackingService>().ShopQuit();
}
