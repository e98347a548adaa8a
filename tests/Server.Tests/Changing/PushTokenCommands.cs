/*
 * Checks that a short cloud services token is accepted, while a missing token or one of 1025
 * characters is refused with InvalidData.
 */
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class PushTokenCommands : ChangingCommands
{
    protected override ChangingCommand[] Cases =>
    [
        new(new CloudServicesRequest { Token = "token" })
        {
            Refused =
            {
                { new CloudServicesRequest(), StatusCode.InvalidData },
                { new CloudServicesRequest { Token = new('x', 1025) }, StatusCode.InvalidData },
            },
        },
    ];
}
