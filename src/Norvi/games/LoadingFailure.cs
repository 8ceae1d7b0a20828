using Norvi.util.webapi.core;
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.app.activities.game;

/// <summary>What a learner is told when a game can't begin.</summary>
internal sealed record LoadingFailure(GUIPhraseKey Title, GUIPhraseKey Message, bool ShowsSupportLink = true)
{
    public static readonly LoadingFailure Network = new(PhraseKey_NetworkErrorTitle, PhraseKey_NetworkErrorDescription);
    public static readonly LoadingFailure Storage = new(PhraseKey_StorageErrorTitle, PhraseKey_StorageErrorDescription);
    public static readonly LoadingFailure PhraseData = new(PhraseKey_PhraseDataErrorTitle, PhraseKey_PhraseDataError);
    public static readonly LoadingFailure Microphone = new(PhraseKey_MicErrorTitle, PhraseKey_NoMicFound, ShowsSupportLink: false);
    public static readonly LoadingFailure Decoder = new(PhraseKey_ErrorTitle, PhraseKey_NoVideoDecoder, ShowsSupportLink: false);
    public static readonly LoadingFailure Request = new(PhraseKey_ErrorTitle, PhraseKey_ProblemProcessingRequest);
    public static readonly LoadingFailure Unknown = new(PhraseKey_ErrorTitle, PhraseKey_GenericErrorDescription);

    /// <summary>The service could not say what the topic consists of, and it is not on the device.</summary>
    public static LoadingFailure OfTopic(Exception? fault) => fault switch
    {
        ApiException or AggregateException => Network,
        IOException or UnauthorizedAccessException => Storage,
        _ => PhraseData,
    };

    /// <summary>The topic's content, or its phrase database, could not be had.</summary>
    public static LoadingFailure OfDatabase(Exception? fault) => fault switch
    {
        null => Unknown,
        FileNotFoundException => PhraseData,
        AggregateException several => several.InnerExceptions.Select(OfDownload).FirstOrDefault(found => found is not null) ?? Request,
        _ => Request,
    };

    /// <summary>The phrases can't be played, or the game could not start.</summary>
    public static LoadingFailure OfPreparation(Exception fault) => fault is InvalidDataException ? PhraseData : Unknown;

    private static LoadingFailure? OfDownload(Exception fault) => fault switch
    {
        ServerException => Network,
        ClientException { InnerException: IOException or UnauthorizedAccessException } => Storage,
        ClientException => Network,
        _ => null,
    };
}
