using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Start;

/// <summary>Tells the player what is wrong with the world on this machine, for as long as it is.</summary>
sealed class OwnWorldWatch(IOwnWorld world) : GameService
{
    /// <summary>Seconds until a message that was closed too early comes back.</summary>
    const double Pause = 1;

    protected override void Initialize()
    {
        Guard.InBackground(TellOfProblemsAsync);
        Guard.InBackground(TellOfCopyAsync);
    }

    async Task TellOfProblemsAsync()
    {
        while (true)
        {
            await Loop.Until(() => world.Problem is not null);
            if (world.Problem is not { } problem) continue;
            var message = Get<IUiStackingService>().Open(WorldDialog.Of(problem, world.Folder));
            await Task.WhenAny(message.Instance.Ended, Loop.Until(() => world.Problem != problem));
            message.CloseInBackground();
            await Loop.Delay(Pause);
        }
    }

    async Task TellOfCopyAsync()
    {
        await Loop.Until(() => world.RestoredFrom is not null);
        await Get<IUiStackingService>().AskAsync(WorldDialog.Restored(world.RestoredFrom!.Value, world.Folder));
    }
}
