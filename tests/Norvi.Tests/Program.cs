using Norvi.Tests;
using Norvi.Tests.Core;
using Norvi.Tests.Hosting;
using Xunit.MicrosoftTestingPlatform;

// A test starts this program again as a process that it may kill.
if (KilledWriterTests.FolderToWrite is { } folder) return KilledWriterTests.SaveForEver(folder);
return await TestPlatformTestFramework.RunAsync(Share.Resolve(args), SelfRegisteredExtensions.AddSelfRegisteredExtensions);
