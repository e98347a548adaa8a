using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Developer;

/// <summary>Chooses the identity of the next login: the machine's real id, or a typed one.</summary>
sealed class UseRealDeviceIdToggle : Row
{
    readonly Secrets secrets;
    readonly ToggleSlider toggle = new();
    readonly TextField fakeId = new() { Grow = 1, Limit = 64, Hint = new Localizer("developer.fakeId") };

    public UseRealDeviceIdToggle(Secrets secrets)
    {
        this.secrets = secrets;
        Spacing = 21;
        Height = 78;
        Children = [new Localizer("developer.realId"), toggle, fakeId];
        toggle.Changed = OnToggled;
        fakeId.Changed = text =>
        {
            if (text != "") secrets[IDeviceInfoService.FakeDeviceIdSaveKey] = text;
        };
    }

    /// <summary>A typed id signs in as whoever owns it, so only debug builds offer the choice.</summary>
    public static bool IsOffered =>
#if DEBUG
        true;
#else
        false;
#endif

    protected override void OnCreated()
    {
        var current = Get<IDeviceInfoService>().ShouldUseRealDeviceId;
        var useReal = Get<ISaveService>().Get(SaveKeys.LastUseDeviceIdSetting with { Default = current });
        toggle.Setup(useReal);
        Apply(useReal);
    }

    void OnToggled(bool useReal)
    {
        Apply(useReal);
        Get<IAuthService>().ExpireCurrentAuthToken();
        Get<IAuthService>().HasIsland = false;
        secrets[Get<ISaveKeyService>().AuthTokensSaveKey] = null;
        Get<ISaveService>().Set(SaveKeys.LastUseDeviceIdSetting, useReal);
        Get<ISaveService>().Save();
    }

    void Apply(bool useReal)
    {
        Get<IDeviceInfoService>().ShouldUseRealDeviceId = useReal;
        fakeId.Active = !useReal;
    }
}
