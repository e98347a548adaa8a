namespace Kestrel.Tidewood.Design.Shop;

/// <summary>Something that a step of the shop's funnel can name.</summary>
public interface IShopTrackingInfoProvider
{
    string GetTrackingInfo();
}
