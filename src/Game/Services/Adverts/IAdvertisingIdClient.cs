using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>Knows the id by which advertisers recognise this machine.</summary>
interface IAdvertisingIdClient
{
    /// <summary>Empty without one.</summary>
    string GetId();
}

/// <summary>Desktops have no such id.</summary>
sealed class LocalAdvertisingIdClient : IAdvertisingIdClient
{
    public LayerFault Fault { get; set; }
    public string Id { get; set; } = "";

    public string GetId()
    {
        Fault.Answer(succeed: null);
        return Id;
    }
}

static class AdvertisingIds
{
    /// <summary>A login doesn't fail for want of it.</summary>
    public static string GetAdvertisementId(this IAdvertisingIdClient client)
    {
        try
        {
            return client.GetId();
        }
        catch (Exception failure)
        {
            Log.Warning<IAdvertisingIdClient>(
                $"Error while trying to get the advertisement identifier: {failure.Message}");
            return "";
        }
    }
}
