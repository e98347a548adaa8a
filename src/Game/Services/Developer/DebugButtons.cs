using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Developer;

/// <summary>Opens the developer console, or closes the open one.</summary>
sealed class DebugConsoleButton : Button
{
    public DebugConsoleButton(Func<DeveloperConsole> create)
    {
        Icon = "wrench";
        Width = Height = 66;
        Padding = new(6, 3, 6, 9);
        AlignY = Align.Center;
        Action = () =>
        {
            var views = Get<IUiStackingService>();
            if (views.Views.OfType<DeveloperConsole>().FirstOrDefault() is { } open) open.CompleteWithDefault();
            else InBackground(() => views.AskAsync(create()));
        };
    }
}

/// <summary>Deletes all that this machine remembers, its identity included.</summary>
sealed class DeleteDevicePrefsButton : Button
{
    public DeleteDevicePrefsButton(Secrets secrets)
    {
        Label = new Localizer("developer.deleteAll");
        Colors = Palette.Red;
        Action = () =>
        {
            secrets.DeleteAll();
            Get<ISaveService>().DeleteAll();
            Get<ISaveService>().Save();
        };
    }
}

/// <summary>Deletes the generated device id. A new one is made when a token is next needed.</summary>
sealed class DeleteSavedDeviceIdButton : Button
{
    public DeleteSavedDeviceIdButton(Secrets secrets)
    {
        Label = new Localizer("developer.deleteId");
        Colors = Palette.Red;
        Action = () => secrets[IDeviceInfoService.FakeDeviceIdSaveKey] = null;
    }
}
