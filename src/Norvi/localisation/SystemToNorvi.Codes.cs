/*
 * Holds two fixed lists of language codes as whitespace-separated text and turns them into arrays
 * when they are read. Looking a language up by its code takes another path: it goes straight to
 * Languages and doesn't consult these lists, so adding a code here doesn't make it resolve to a
 * language.
 */
namespace Norvi.app.ui.localization;

// The codes of languages in ISO 639.
public static partial class SystemToNorvi
{
    /// <summary>
    /// Blanks and line breaks are the only separators, so a comma or a remark written between the
    /// quotes would become part of an entry.
    /// </summary>
    private const string TwoLetterCodes = """
        aa ab ae af ak am an ar as av ay az ba be bg bh bi bm bn bo br bs ca ce ch co cr cs cu cv cy da de dv dz ee el en eo
        es et eu fa ff fi fj fo fr fy ga gd gl gn gu gv ha he hi ho hr ht hu hy hz ia id ie ig ii ik io is it iu ja jv ka kg
        ki kj kk kl km kn ko kr ks ku kv kw ky la lb lg li ln lo lt lu lv mg mh mi mk ml mn mr ms mt my na nb nd ne ng nl nn
        no nr nv ny oc oj om or os pa pi pl ps pt qu rm rn ro ru rw sa sc sd se sg si sk sl sm sn so sq sr ss st su sv sw ta
        te tg th ti tk tl tn to tr ts tt tw ty ug uk ur uz ve vi vo wa wo xh yi yo za zh zu
        """;

    /// <summary>
    /// Where the standard has two codes for a language, this holds the one from its own name: deu,
    /// fra and zho, not ger, fre and chi. Some entries name no single language, such as mul, und
    /// and zxx.
    /// </summary>
    private const string ThreeLetterCodes = """
        aar abk ace ach ada ady afa afh afr ain aka akk ale alg alt amh ang anp apa ara arc arg arn arp art arw asm ast ath
        aus ava ave awa aym aze bad bai bak bal bam ban bas bat bej bel bem ben ber bho bih bik bin bis bla bnt bod bos bra
        bre btk bua bug bul byn cad cai car cat cau ceb cel ces cha chb che chg chk chm chn cho chp chr chu chv chy cmc cnr
        cop cor cos cpe cpf cpp cre crh crp csb cus cym dak dan dar day del den deu dgr din div doi dra dsb dua dum dyu dzo
        efi egy eka ell elx eng enm epo est eus ewe ewo fan fao fas fat fij fil fin fiu fon fra frm fro frr frs fry ful fur
        gaa gay gba gem gez gil gla gle glg glv gmh goh gon gor got grb grc grn gsw guj gwi hai hat hau haw heb her hil him
        hin hit hmn hmo hrv hsb hun hup hye iba ibo ido iii ijo iku ile ilo ina inc ind ine inh ipk ira iro isl ita jav jbo
        jpn jpr jrb kaa kab kac kal kam kan kar kas kat kau kaw kaz kbd kha khi khm kho kik kin kir kmb kok kom kon kor kos
        kpe krc krl kro kru kua kum kur kut lad lah lam lao lat lav lez lim lin lit lol loz ltz lua lub lug lui lun luo lus
        mad mag mah mai mak mal man map mar mas mdf mdr men mga mic min mis mkd mkh mlg mlt mnc mni mno moh mon mos mri msa
        mul mun mus mwl mwr mya myn myv nah nai nap nau nav nbl nde ndo nds nep new nia nic niu nld nno nob nog non nor nqo
        nso nub nwc nya nym nyn nyo nzi oci oji ori orm osa oss ota oto paa pag pal pam pan pap pau peo phi phn pli pol pon
        por pra pro pus que raj rap rar roa roh rom ron run rup rus sad sag sah sai sal sam san sas sat scn sco sel sem sga
        sgn shn sid sin sio sit sla slk slv sma sme smi smj smn smo sms sna snd snk sog som son sot spa sqi srd srn srp srr
        ssa ssw suk sun sus sux swa swe syc syr tah tai tam tat tel tem ter tet tgk tgl tha tig tir tiv tkl tlh tli tmh tog
        ton tpi tsi tsn tso tuk tum tup tur tut tvl twi tyv udm uga uig ukr umb und urd uzb vai ven vie vol vot wak wal war
        was wen wln wol xal xho yao yap yid yor ypk zap zbl zen zgh zha zho znd zul zun zxx zza
        """;

    /// <summary>
    /// Each read splits the text again and gives a new array, so a loop should keep the result in a
    /// local. The codes are lower case, so an ordinal search for "EN" finds nothing.
    /// </summary>
    public static IReadOnlyList<string> ISO639_1 => Split(TwoLetterCodes);

    /// <summary>
    /// Positions don't match those of the two-letter list: index 2 is "ace" here but "ae" there.
    /// </summary>
    public static IReadOnlyList<string> ISO639_2 => Split(ThreeLetterCodes);

    /// <summary><see cref="Language.Unknown"/> when no language has the code.</summary>
    public static Language LanguageFromISO(string? iso) => Languages.GetLanguageByCode(iso);

    /// <summary>
    /// The line breaks in the constants are those of the source file, hence both '\r' and '\n'.
    /// With "eo\r\nes" the split yields an empty entry between the two, which RemoveEmptyEntries
    /// drops, leaving "eo" and "es".
    /// </summary>
    private static string[] Split(string codes) => codes.Split([' ', '\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
}
