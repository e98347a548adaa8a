using Kestrel.Tidewood.Design;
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
        design.Current = DesignData.IsDefault(group)
            ? usual
            : await Loop.Outside(Task.Run(() => DesignData.Load(content, group)));
        played = group;
    }
}
