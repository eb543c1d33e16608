import { displayLanguage } from '~/core/translation/translation-service';
import type { SelectItem } from '~/models/select-item';

/** Every country and territory by its two-letter code, in the order of the English list. */
const ENGLISH_NAMES = new Map(
  `AF Afghanistan|AL Albania|DZ Algeria|AS American Samoa|AD Andorra|AO Angola|AI Anguilla|AQ Antarctica
  AG Antigua and Barbuda|AR Argentina|AM Armenia|AW Aruba|AU Australia|AT Austria|AZ Azerbaijan|BS Bahamas|BH Bahrain
  BD Bangladesh|BB Barbados|BY Belarus|BE Belgium|BZ Belize|BJ Benin|BM Bermuda|BT Bhutan|BO Bolivia
  BQ Bonaire, Sint Eustatius and Saba|BA Bosnia and Herzegovina|BW Botswana|BV Bouvet Island|BR Brazil
  IO British Indian Ocean Territory|BN Brunei|BG Bulgaria|BF Burkina Faso|BI Burundi|CV Cabo Verde|KH Cambodia
  CM Cameroon|CA Canada|KY Cayman Islands|CF Central African Republic|TD Chad|CL Chile|CN China|CX Christmas Island
  CC Cocos (Keeling) Islands|CO Colombia|KM Comoros|CD Congo (Democratic Republic)|CG Congo (Republic)|CK Cook Islands
  CR Costa Rica|HR Croatia|CU Cuba|CW Curaçao|CY Cyprus|CZ Czechia|CI Côte d'Ivoire|DK Denmark|DJ Djibouti|DM Dominica
  DO Dominican Republic|EC Ecuador|EG Egypt|SV El Salvador|GQ Equatorial Guinea|ER Eritrea|EE Estonia|SZ Eswatini
  ET Ethiopia|FK Falkland Islands|FO Faroe Islands|FJ Fiji|FI Finland|FR France|GF French Guiana|PF French Polynesia
  TF French Southern Territories|GA Gabon|GM Gambia|GE Georgia|DE Germany|GH Ghana|GI Gibraltar|GR Greece|GL Greenland
  GD Grenada|GP Guadeloupe|GU Guam|GT Guatemala|GG Guernsey|GN Guinea|GW Guinea-Bissau|GY Guyana|HT Haiti
  HM Heard Island and McDonald Islands|VA Vatican|HN Honduras|HK Hong Kong|HU Hungary|IS Iceland|IN India|ID Indonesia
  IR Iran|IQ Iraq|IE Ireland|IM Isle of Man|IL Israel|IT Italy|JM Jamaica|JP Japan|JE Jersey|JO Jordan|KZ Kazakhstan
  KE Kenya|KI Kiribati|KP Democratic People's Republic of Korea|KR Republic of Korea|KW Kuwait|KG Kyrgyzstan|LA Laos
  LV Latvia|LB Lebanon|LS Lesotho|LR Liberia|LY Libya|LI Liechtenstein|LT Lithuania|LU Luxembourg|MO Macao
  MG Madagascar|MW Malawi|MY Malaysia|MV Maldives|ML Mali|MT Malta|MH Marshall Islands|MQ Martinique|MR Mauritania
  MU Mauritius|YT Mayotte|MX Mexico|FM Micronesia|MD Moldova|MC Monaco|MN Mongolia|ME Montenegro|MS Montserrat
  MA Morocco|MZ Mozambique|MM Myanmar|NA Namibia|NR Nauru|NP Nepal|NL Netherlands|NC New Caledonia|NZ New Zealand
  NI Nicaragua|NE Niger|NG Nigeria|NU Niue|NF Norfolk Island|MP Northern Mariana Islands|NO Norway|OM Oman|PK Pakistan
  PW Palau|PS Palestine|PA Panama|PG Papua New Guinea|PY Paraguay|PE Peru|PH Philippines|PN Pitcairn|PL Poland
  PT Portugal|PR Puerto Rico|QA Qatar|MK Republic of North Macedonia|RO Romania|RU Russia|RW Rwanda|RE Réunion
  BL Saint Barthélemy|SH Saint Helena, Ascension and Tristan da Cunha|KN Saint Kitts and Nevis|LC Saint Lucia
  MF Saint Martin (French part)|PM Saint Pierre and Miquelon|VC Saint Vincent and the Grenadines|WS Samoa|SM San Marino
  ST Sao Tome and Principe|SA Saudi Arabia|SN Senegal|RS Serbia|SC Seychelles|SL Sierra Leone|SG Singapore
  SX Sint Maarten (Dutch part)|SK Slovakia|SI Slovenia|SB Solomon Islands|SO Somalia|ZA South Africa
  GS South Georgia and the South Sandwich Islands|SS South Sudan|ES Spain|LK Sri Lanka|SD Sudan|SR Suriname
  SJ Svalbard and Jan Mayen|SE Sweden|CH Switzerland|SY Syria|TW Taiwan (Province of China)|TJ Tajikistan|TZ Tanzania
  TH Thailand|TL Timor-Leste|TG Togo|TK Tokelau|TO Tonga|TT Trinidad and Tobago|TN Tunisia|TR Turkey|TM Turkmenistan
  TC Turks and Caicos Islands|TV Tuvalu|UG Uganda|UA Ukraine|AE United Arab Emirates|GB United Kingdom
  UM United States Minor Outlying Islands|US United States of America|UY Uruguay|UZ Uzbekistan|VU Vanuatu|VE Venezuela
  VN Viet Nam|VG Virgin Islands (British)|VI Virgin Islands (U.S.)|WF Wallis and Futuna|EH Western Sahara|YE Yemen
  ZM Zambia|ZW Zimbabwe|AX Åland Islands`
    .split(/\s*[|\n]\s*/)
    .map((entry) => [entry.slice(0, 2), entry.slice(3)]),
);

/** The countries for a choice field, in the display language. */
export function countryOptions(): SelectItem<string>[] {
  const language = displayLanguage();
  if (language === 'en') return [...ENGLISH_NAMES].map(([value, viewValue]) => ({ value, viewValue }));
  const names = new Intl.DisplayNames(language, { type: 'region' });
  return [...ENGLISH_NAMES]
    .map(([value, english]) => ({ value, viewValue: names.of(value) ?? english }))
    .sort((a, b) => a.viewValue.localeCompare(b.viewValue, language));
}

export function isCountryCode(code: string): boolean {
  return ENGLISH_NAMES.has(code);
}

export function englishCountryName(code: string): string {
  return ENGLISH_NAMES.get(code) ?? code;
}
