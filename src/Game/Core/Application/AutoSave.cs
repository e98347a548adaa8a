using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Game.Core.Application;

/// <summary>Writes changed settings once a second, so that a crash loses none and a slider costs few writes.</summary>
sealed class AutoSave(ISaveService settings) : GameService, IUpdateCallback
{
    public void OnUpdate(float deltaTime) => settings.Save();

    protected override void Initialize()
    {
        Get<IUpdateService>().AddUpdateCallback(this, UpdateType.EverySecond);
        Loop.Quitting.Register(settings.Save);
    }
}
