using System.Globalization;
using Norvi.Tests;
using Norvi.Tests.Core;
using Norvi.Tests.Hosting;
using Xunit.MicrosoftTestingPlatform;

// A test starts this program again as a process that it may kill.
if (KilledWriterTests.FolderToWrite is { } folder) return KilledWriterTests.SaveForEver(folder);
// Whatever language the machine speaks, texts are expected in English and numbers with a decimal point.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
return await TestPlatformTestFramework.RunAsync(Share.Resolve(args), SelfRegisteredExtensions.AddSelfRegisteredExtensions);
