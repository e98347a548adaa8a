using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Start;

/// <summary>Tells the player what is wrong with the game's files on this machine, for as long as it is.</summary>
sealed class DiskWatch(GameOptions options) : GameService
{
    /// <summary>Seconds until a message that was closed too early comes back.</summary>
    const double Pause = 1;

    protected override void Initialize()
    {
        Guard.InBackground(TellOfDamageAsync);
        if (options.World is { } world) Guard.InBackground(() => TellOfProblemsAsync(world));
    }

    async Task TellOfProblemsAsync(IOwnWorld world)
    {
        while (true)
        {
            await Loop.Until(() => world.Problem is not null);
            if (world.Problem is not { } problem) continue;
            var message = Get<IUiStackingService>().Open(DiskDialog.Of(problem, world.Folder));
            await Task.WhenAny(message.Instance.Ended, Loop.Until(() => world.Problem != problem));
            message.CloseInBackground();
            await Loop.Delay(Pause);
        }
    }

    /// <summary>One after the other.</summary>
    async Task TellOfDamageAsync()
    {
        var views = Get<IUiStackingService>();
        if ((options.Settings.DamagedFile ?? options.Secrets.DamagedFile) is { } file)
            await views.AskAsync(DiskDialog.SettingsDamaged(file));
        if (options.World is not { } world) return;
        await Loop.Until(() => world.RestoredFrom is not null);
        await views.AskAsync(DiskDialog.Restored(world.RestoredFrom!.Value, world.Folder));
    }
}
