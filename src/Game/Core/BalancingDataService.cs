/*
 * Holds the design data in force and swaps it when the test group changes. UseGroupAsync returns
 * early for the current group, takes the usual data for the default one, and otherwise loads the
 * group on a worker thread.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Core;

sealed class BalancingDataService(string content, DesignData usual) : GameService, IBalancingDataService
{
    readonly Value<DesignData> design = new(usual);
    string played = DesignData.DefaultGroup;

    public string AbTestGroup => played;

    public DesignData Current => design.Current;

    public IDisposable Watch(Action<DesignData> listener) => design.Watch(listener);

    /// <summary>Each group is loaded whole, so nothing of the last one is left.</summary>
    public async Task UseGroupAsync(string group)
    {
        if (group == "") group = DesignData.DefaultGroup;
        if (group == played) return;
        var own = DesignData.IsDefault(group) ? usual : await TryLoadAsync(group);
        // A failed load records the default group, so a later request for the same group tries
        // again. The name is set before the data, so whoever reacts to the new design reads the
        // matching group.
        played = own is null ? DesignData.DefaultGroup : group;
        design.Current = own ?? usual;
    }

    /// <summary>Null if the group's records have mistakes, which must keep nobody from playing.</summary>
    async Task<DesignData?> TryLoadAsync(string group)
    {
        try
        {
            return await Loop.Outside(Task.Run(() => DesignData.Load(content, group)));
        }
        catch (Exception mistake) when (mistake is ContentException or IOException or UnauthorizedAccessException)
        {
            Log.Exception<BalancingDataService>(mistake);
            return null;
        }
    }
}
