namespace Norvi.Engine;

/// <summary>Something that sound can be captured from.</summary>
internal interface ICaptureDevice
{
    /// <summary>What the device calls itself. Two of a make bear the same name.</summary>
    string Name { get; }

    /// <summary>Its own rate in samples a second, or 0 when it tells none.</summary>
    int Frequency { get; }

    /// <summary>Never fails: a device that can't be opened gives a stream that is lost.</summary>
    ICaptureStream Open(int frequency);
}

/// <summary>The samples of an open device, in mono.</summary>
internal interface ICaptureStream : IDisposable
{
    /// <summary>Nothing more will come: the device is unplugged, or refuses.</summary>
    bool IsLost { get; }

    /// <summary>Takes samples that have arrived, and answers how many.</summary>
    int Read(Span<float> target);
}
