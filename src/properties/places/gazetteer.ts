/**
 * The towns that address search knows without an outside service, one a line: name, region, latitude, longitude and
 * some postal codes. In the United States and Canada the region is its short form.
 */
const TOWNS = `
US
New York|NY|40.74|-73.99|10001 10003 10011 10014 10025
Brooklyn|NY|40.67|-73.95|11201 11215 11217 11238
Buffalo|NY|42.89|-78.87|14201 14222
Los Angeles|CA|34.05|-118.29|90004 90012 90026 90036 90057
Santa Monica|CA|34.03|-118.48|90401 90403
Long Beach|CA|33.79|-118.17|90802 90804
Palm Springs|CA|33.82|-116.53|92262 92264
San Diego|CA|32.76|-117.13|92101 92103 92104 92109 92116
San Francisco|CA|37.76|-122.44|94103 94110 94114 94117 94131
Oakland|CA|37.81|-122.24|94606 94610
San Jose|CA|37.33|-121.88|95112 95126
Sacramento|CA|38.57|-121.48|95814 95816
Chicago|IL|41.89|-87.66|60607 60614 60622 60647
Houston|TX|29.76|-95.39|77006 77007 77019
Austin|TX|30.27|-97.75|78701 78702 78704 78751
Dallas|TX|32.80|-96.79|75201 75204 75206
San Antonio|TX|29.43|-98.49|78205 78212
Fort Worth|TX|32.75|-97.34|76102 76107
Phoenix|AZ|33.46|-112.07|85003 85006 85013
Scottsdale|AZ|33.50|-111.92|85251 85257
Tucson|AZ|32.22|-110.95|85701 85719
Philadelphia|PA|39.95|-75.17|19103 19107 19147
Pittsburgh|PA|40.44|-79.98|15203 15222
Seattle|WA|47.62|-122.32|98101 98102 98112 98122
Spokane|WA|47.66|-117.42|99201 99203
Portland|OR|45.53|-122.65|97205 97210 97214
Bend|OR|44.05|-121.31|97701 97703
Denver|CO|39.74|-104.98|80202 80205 80218
Boulder|CO|40.02|-105.27|80302 80304
Boston|MA|42.35|-71.08|02108 02116 02118
Cambridge|MA|42.37|-71.11|02138 02139
Atlanta|GA|33.77|-84.38|30307 30308 30312
Savannah|GA|32.07|-81.09|31401 31405
Miami|FL|25.78|-80.21|33127 33130 33137
Orlando|FL|28.54|-81.38|32801 32803
Tampa|FL|27.95|-82.46|33602 33606
Jacksonville|FL|30.32|-81.68|32204 32207
Nashville|TN|36.16|-86.78|37203 37206 37212
Memphis|TN|35.14|-90.02|38103 38104
New Orleans|LA|29.95|-90.08|70115 70116 70130
Las Vegas|NV|36.16|-115.15|89101 89104 89109
Reno|NV|39.52|-119.81|89501 89509
Minneapolis|MN|44.97|-93.27|55403 55408
Detroit|MI|42.34|-83.06|48201 48226
Ann Arbor|MI|42.28|-83.74|48103 48104
Washington|DC|38.91|-77.03|20001 20005 20009
Baltimore|MD|39.29|-76.62|21201 21218
Charlotte|NC|35.22|-80.84|28202 28203
Raleigh|NC|35.78|-78.64|27601 27605
Asheville|NC|35.60|-82.55|28801 28803
Charleston|SC|32.79|-79.94|29401 29403
Richmond|VA|37.55|-77.46|23220 23221
Columbus|OH|39.97|-83.00|43201 43215
Cleveland|OH|41.49|-81.68|44113 44114
Cincinnati|OH|39.11|-84.51|45202 45219
Indianapolis|IN|39.77|-86.16|46202 46204
Louisville|KY|38.25|-85.75|40202 40204
St. Louis|MO|38.63|-90.23|63103 63108
Kansas City|MO|39.09|-94.58|64105 64111
Wichita|KS|37.69|-97.33|67202 67214
Omaha|NE|41.26|-95.95|68102 68131
Des Moines|IA|41.59|-93.62|50309 50312
Milwaukee|WI|43.05|-87.92|53202 53212
Madison|WI|43.07|-89.41|53703 53711
Oklahoma City|OK|35.47|-97.52|73102 73103
Tulsa|OK|36.15|-95.98|74103 74114
Little Rock|AR|34.74|-92.29|72201 72205
Birmingham|AL|33.52|-86.80|35203 35205
Jackson|MS|32.30|-90.18|39201 39202
Salt Lake City|UT|40.76|-111.88|84101 84103
Park City|UT|40.65|-111.50|84060
Albuquerque|NM|35.08|-106.64|87102 87106
Santa Fe|NM|35.68|-105.94|87501 87505
Boise|ID|43.61|-116.20|83702 83706
Missoula|MT|46.87|-114.00|59801 59802
Jackson|WY|43.48|-110.76|83001
Fargo|ND|46.87|-96.80|58102 58103
Rapid City|SD|44.08|-103.23|57701
Portland|ME|43.66|-70.27|04101 04102
Manchester|NH|42.99|-71.46|03101 03104
Burlington|VT|44.48|-73.21|05401
Providence|RI|41.82|-71.41|02903 02906
Hartford|CT|41.76|-72.68|06103 06105
Jersey City|NJ|40.73|-74.06|07302 07306
Wilmington|DE|39.74|-75.55|19801 19806
Charleston|WV|38.35|-81.63|25301 25311
Anchorage|AK|61.20|-149.87|99501 99503
Honolulu|HI|21.31|-157.84|96813 96822
CA
Toronto|ON|43.66|-79.40|M5S 1A1 M5V 2T6 M6J 1G8 M4M 1G3
Ottawa|ON|45.41|-75.70|K1P 1J1 K2P 0R3
Hamilton|ON|43.25|-79.87|L8P 1A1
Montréal|QC|45.52|-73.59|H2T 1S6 H2W 2R2 H3G 1M8
Québec|QC|46.81|-71.22|G1R 2J6
Vancouver|BC|49.26|-123.12|V5T 1A1 V5Z 1C5 V6K 1N4
Victoria|BC|48.43|-123.36|V8V 1A1 V8W 1P6
Whistler|BC|50.12|-122.95|V8E 0A1
Calgary|AB|51.04|-114.07|T2P 1J9 T2R 0B9
Edmonton|AB|53.54|-113.50|T5J 0N3 T5K 1G1
Winnipeg|MB|49.89|-97.14|R3C 1A5
Saskatoon|SK|52.13|-106.66|S7K 1J5
Halifax|NS|44.65|-63.59|B3H 1A1 B3J 1S9
Fredericton|NB|45.96|-66.64|E3B 1B1
Charlottetown|PE|46.24|-63.13|C1A 1A1
St. John's|NL|47.56|-52.72|A1C 1A1
GB
London|England|51.52|-0.12|SW1A 2AA WC2N 5DU E1 6AN N1 9GU SE1 7PB
Manchester|England|53.48|-2.24|M1 1AE M4 1HQ
Birmingham|England|52.48|-1.90|B1 1BB B3 2DX
Leeds|England|53.80|-1.55|LS1 4AP LS6 2AB
Liverpool|England|53.40|-2.97|L1 8JQ
Bristol|England|51.45|-2.60|BS1 4ST BS8 1TH
Brighton|England|50.84|-0.14|BN1 1AF
Oxford|England|51.75|-1.25|OX1 2JD
Cambridge|England|52.20|0.13|CB2 1TN
York|England|53.96|-1.08|YO1 7HH
Bath|England|51.38|-2.36|BA1 1LZ
Newcastle upon Tyne|England|54.97|-1.62|NE1 5DF
Nottingham|England|52.95|-1.15|NG1 5FS
Edinburgh|Scotland|55.95|-3.20|EH1 1RE EH3 6SW
Glasgow|Scotland|55.86|-4.26|G1 1XQ G12 8QQ
Cardiff|Wales|51.49|-3.18|CF10 1EP
Belfast|Northern Ireland|54.60|-5.94|BT1 5GS
AU
Sydney|New South Wales|-33.89|151.20|2000 2010 2042
Melbourne|Victoria|-37.81|144.97|3000 3065
Brisbane|Queensland|-27.47|153.02|4000 4101
Perth|Western Australia|-31.95|115.86|6000
Adelaide|South Australia|-34.92|138.60|5000
Canberra|Australian Capital Territory|-35.29|149.13|2601
Hobart|Tasmania|-42.89|147.31|7000
Darwin|Northern Territory|-12.44|130.85|0800
DE
Berlin|Berlin|52.51|13.40|10115 10437 10997
Hamburg|Hamburg|53.56|10.00|20095 22765
Munich|Bavaria|48.14|11.57|80331 80469
Cologne|North Rhine-Westphalia|50.93|6.94|50667 50674
Frankfurt|Hesse|50.11|8.67|60311 60316
FR
Paris|Île-de-France|48.86|2.34|75003 75005 75011 75018
Lyon|Auvergne-Rhône-Alpes|45.76|4.84|69001 69002
Marseille|Provence-Alpes-Côte d'Azur|43.30|5.39|13001 13006
Nice|Provence-Alpes-Côte d'Azur|43.71|7.26|06000
Bordeaux|Nouvelle-Aquitaine|44.84|-0.57|33000
ES
Madrid|Community of Madrid|40.42|-3.70|28004 28012 28014
Barcelona|Catalonia|41.39|2.16|08001 08008 08012
Valencia|Valencian Community|39.47|-0.38|46001 46004
Seville|Andalusia|37.39|-5.99|41001 41004
IT
Rome|Lazio|41.90|12.49|00153 00184 00186
Milan|Lombardy|45.47|9.19|20121 20123
Florence|Tuscany|43.77|11.25|50122 50125
Venice|Veneto|45.44|12.33|30122
PT
Lisbon|Lisbon|38.72|-9.14|1100-148 1200-109
Porto|Porto|41.15|-8.61|4000-322
Faro|Faro|37.02|-7.93|8000-151
BR
São Paulo|São Paulo|-23.56|-46.65|01310-100 05422-001
Rio de Janeiro|Rio de Janeiro|-22.93|-43.20|22250-040 22410-003
Brasília|Federal District|-15.79|-47.88|70040-010
Salvador|Bahia|-12.98|-38.49|40026-010
MX
Mexico City|Mexico City|19.42|-99.16|06700 06100
Guadalajara|Jalisco|20.67|-103.35|44100
Cancún|Quintana Roo|21.15|-86.84|77500
Puerto Vallarta|Jalisco|20.64|-105.22|48300
NL
Amsterdam|North Holland|52.37|4.90|1012 AB 1017 PV
Rotterdam|South Holland|51.92|4.48|3011 AA
Utrecht|Utrecht|52.09|5.12|3511 AX
RU
Moscow|Moscow|55.75|37.61|101000 119019
Saint Petersburg|Saint Petersburg|59.94|30.33|191023
IN
Mumbai|Maharashtra|19.07|72.87|400050
New Delhi|Delhi|28.62|77.21|110001
Bengaluru|Karnataka|12.97|77.60|560001
JP
Tokyo|Tokyo|35.68|139.72|150-0001 160-0022
Kyoto|Kyoto|35.01|135.76|604-8006
Osaka|Osaka|34.69|135.50|530-0001
NZ
Auckland|Auckland|-36.86|174.76|1010
Wellington|Wellington|-41.29|174.77|6011
Queenstown|Otago|-45.03|168.66|9300
ZA
Cape Town|Western Cape|-33.93|18.43|8001
Johannesburg|Gauteng|-26.20|28.04|2001
`;

/** The main town of every other country: code, name, latitude, longitude and postal code. */
const CAPITALS = `
AF Kabul 34.53 69.17 1001|AL Tirana 41.33 19.82 1001|DZ Algiers 36.75 3.05 16000|AS Pago Pago -14.28 -170.70 96799
AD Andorra la Vella 42.51 1.52 AD500|AO Luanda -8.84 13.25|AI The Valley 18.22 -63.05 AI-2640|AQ McMurdo Station -77.85 166.67
AG St. John's 17.12 -61.84|AR Buenos Aires -34.61 -58.41 C1043|AM Yerevan 40.18 44.51 0010|AW Oranjestad 12.52 -70.03
AT Vienna 48.21 16.37 1010|AZ Baku 40.39 49.85 AZ1000|BS Nassau 25.05 -77.34|BH Manama 26.22 50.58 317|BD Dhaka 23.76 90.39 1205
BB Bridgetown 13.10 -59.61 BB11000|BY Minsk 53.90 27.56 220030|BE Brussels 50.84 4.36 1000|BZ Belmopan 17.25 -88.77
BJ Cotonou 6.38 2.42|BM Hamilton 32.30 -64.78 HM 11|BT Thimphu 27.47 89.64 11001|BO La Paz -16.50 -68.13|BQ Kralendijk 12.15 -68.27
BA Sarajevo 43.86 18.41 71000|BW Gaborone -24.65 25.91|BV Nyrøysa -54.41 3.29|IO Diego Garcia -7.31 72.41 BBND 1ZZ
BN Bandar Seri Begawan 4.90 114.94 BS8811|BG Sofia 42.70 23.32 1000|BF Ouagadougou 12.37 -1.52|BI Bujumbura -3.38 29.37|CV Praia 14.93 -23.51 7600
KH Phnom Penh 11.56 104.91 120201|CM Yaoundé 3.87 11.52|KY George Town 19.29 -81.37 KY1-1002|CF Bangui 4.37 18.55|TD N'Djamena 12.12 15.06
CL Santiago -33.45 -70.65 8320000|CN Beijing 39.91 116.40 100006|CX Flying Fish Cove -10.43 105.68 6798|CC West Island -12.19 96.83 6799
CO Bogotá 4.65 -74.08 110311|KM Moroni -11.70 43.26|CD Kinshasa -4.34 15.31|CG Brazzaville -4.26 15.26|CK Avarua -21.21 -159.78
CR San José 9.93 -84.08 10101|HR Zagreb 45.81 15.98 10000|CU Havana 23.12 -82.38 10400|CW Willemstad 12.12 -68.92|CY Nicosia 35.16 33.36 1011
CZ Prague 50.08 14.43 110 00|CI Abidjan 5.34 -4.02|DK Copenhagen 55.68 12.56 1050|DJ Djibouti 11.58 43.14|DM Roseau 15.30 -61.38
DO Santo Domingo 18.48 -69.92 10205|EC Quito -0.20 -78.49 170517|EG Cairo 30.05 31.24 11511|SV San Salvador 13.70 -89.21 1101
GQ Malabo 3.74 8.77|ER Asmara 15.33 38.93|EE Tallinn 59.43 24.74 10111|SZ Mbabane -26.32 31.14 H100|ET Addis Ababa 9.02 38.75 1000
FK Stanley -51.70 -57.87 FIQQ 1ZZ|FO Tórshavn 62.01 -6.78 100|FJ Suva -18.13 178.44|FI Helsinki 60.18 24.94 00100|GF Cayenne 4.93 -52.32 97300
PF Papeete -17.54 -149.56 98714|TF Port-aux-Français -49.35 70.21|GA Libreville 0.41 9.46|GM Banjul 13.45 -16.59|GE Tbilisi 41.71 44.79 0108
GH Accra 5.58 -0.20 GA-184|GI Gibraltar 36.14 -5.35 GX11 1AA|GR Athens 37.98 23.73 10557|GL Nuuk 64.18 -51.72 3900|GD St. George's 12.05 -61.74
GP Basse-Terre 16.00 -61.72 97100|GU Hagåtña 13.47 144.75 96910|GT Guatemala City 14.62 -90.52 01001|GG St Peter Port 49.46 -2.55 GY1 1WA
GN Conakry 9.58 -13.64|GW Bissau 11.86 -15.60 1000|GY Georgetown 6.80 -58.15|HT Port-au-Prince 18.53 -72.33 HT6110|HM Atlas Cove -53.02 73.38
VA Vatican City 41.904 12.453 00120|HN Tegucigalpa 14.09 -87.20 11101|HK Hong Kong 22.32 114.17|HU Budapest 47.50 19.06 1051
IS Reykjavík 64.14 -21.92 101|ID Jakarta -6.20 106.83 10310|IR Tehran 35.70 51.41 11369|IQ Baghdad 33.33 44.40 10001|IE Dublin 53.34 -6.26 D02 X285
IM Douglas 54.15 -4.49 IM1 1AE|IL Tel Aviv 32.08 34.79 6688101|JM Kingston 18.01 -76.79|JE St Helier 49.19 -2.11 JE2 3QA|JO Amman 31.95 35.92 11118
KZ Astana 51.15 71.43 010000|KE Nairobi -1.29 36.82 00100|KI South Tarawa 1.36 172.93|KP Pyongyang 39.02 125.75|KR Seoul 37.55 126.99 04524
KW Kuwait City 29.36 47.98 15000|KG Bishkek 42.87 74.59 720001|LA Vientiane 17.97 102.61 01000|LV Riga 56.95 24.12 LV-1050|LB Beirut 33.88 35.51 1107
LS Maseru -29.32 27.49 100|LR Monrovia 6.31 -10.80 1000|LY Tripoli 32.87 13.19|LI Vaduz 47.14 9.52 9490|LT Vilnius 54.69 25.28 01103
LU Luxembourg 49.61 6.13 1648|MO Macao 22.20 113.55|MG Antananarivo -18.91 47.53 101|MW Lilongwe -13.97 33.78|MY Kuala Lumpur 3.14 101.69 50000
MV Malé 4.175 73.509 20026|ML Bamako 12.64 -8.00|MT Valletta 35.899 14.513 VLT 1117|MH Majuro 7.09 171.38 96960|MQ Fort-de-France 14.62 -61.06 97200
MR Nouakchott 18.09 -15.97|MU Port Louis -20.17 57.50 11328|YT Mamoudzou -12.78 45.22 97600|FM Palikir 6.92 158.16 96941|MD Chișinău 47.02 28.84 MD-2001
MC Monaco 43.738 7.424 98000|MN Ulaanbaatar 47.92 106.91 14200|ME Podgorica 42.44 19.26 81000|MS Brades 16.79 -62.21 MSR1110
MA Casablanca 33.58 -7.60 20250|MZ Maputo -25.96 32.57 1100|MM Yangon 16.83 96.15 11181|NA Windhoek -22.56 17.08 10005|NR Yaren -0.545 166.92
NP Kathmandu 27.71 85.32 44600|NC Nouméa -22.27 166.45 98800|NI Managua 12.13 -86.26 11001|NE Niamey 13.52 2.12 8001|NG Lagos 6.52 3.37 101241
NU Alofi -19.06 -169.92|NF Kingston -29.05 167.96 2899|MP Saipan 15.19 145.75 96950|NO Oslo 59.92 10.75 0150|OM Muscat 23.59 58.41 100
PK Karachi 24.87 67.03 75500|PW Koror 7.34 134.48 96940|PS Ramallah 31.90 35.20 P6058089|PA Panama City 8.98 -79.52 0801|PG Port Moresby -9.46 147.18 121
PY Asunción -25.29 -57.62 001001|PE Lima -12.07 -77.05 15001|PH Manila 14.59 120.99 1000|PN Adamstown -25.066 -130.10 PCRN 1ZZ
PL Warsaw 52.23 21.01 00-001|PR San Juan 18.42 -66.06 00907|QA Doha 25.28 51.52|MK Skopje 41.99 21.43 1000|RO Bucharest 44.43 26.10 010011
RW Kigali -1.95 30.06|RE Saint-Denis -20.89 55.45 97400|BL Gustavia 17.897 -62.85 97133|SH Jamestown -15.93 -5.715 STHL 1ZZ
KN Basseterre 17.30 -62.72|LC Castries 14.01 -60.98 LC04 101|MF Marigot 18.07 -63.08 97150|PM Saint-Pierre 46.78 -56.18 97500
VC Kingstown 13.16 -61.22 VC0100|WS Apia -13.84 -171.77|SM San Marino 43.94 12.45 47890|ST São Tomé 0.33 6.73|SA Riyadh 24.69 46.71 12211
SN Dakar 14.71 -17.45 10000|RS Belgrade 44.81 20.46 11000|SC Victoria -4.62 55.45|SL Freetown 8.47 -13.23|SG Singapore 1.31 103.85 238823
SX Philipsburg 18.03 -63.05|SK Bratislava 48.15 17.11 811 01|SI Ljubljana 46.05 14.51 1000|SB Honiara -9.44 159.96|SO Mogadishu 2.05 45.32
GS King Edward Point -54.28 -36.49 SIQQ 1ZZ|SS Juba 4.85 31.58|LK Colombo 6.92 79.87 00300|SD Khartoum 15.56 32.53 11111|SR Paramaribo 5.84 -55.17
SJ Longyearbyen 78.22 15.64 9170|SE Stockholm 59.33 18.06 111 20|CH Zürich 47.38 8.54 8001|SY Damascus 33.51 36.29|TW Taipei 25.04 121.54 106
TJ Dushanbe 38.56 68.77 734025|TZ Dar es Salaam -6.81 39.27 11101|TH Bangkok 13.74 100.53 10330|TL Dili -8.56 125.57|TG Lomé 6.15 1.22
TK Atafu -8.56 -172.50|TO Nukuʻalofa -21.14 -175.20|TT Port of Spain 10.66 -61.51 100110|TN Tunis 36.81 10.18 1000|TR Istanbul 41.04 28.98 34433
TM Ashgabat 37.94 58.38 744000|TC Cockburn Town 21.46 -71.14 TKCA 1ZZ|TV Funafuti -8.52 179.20|UG Kampala 0.32 32.58|UA Kyiv 50.45 30.52 01001
AE Dubai 25.20 55.27|UM Wake Island 19.30 166.63 96898|UY Montevideo -34.89 -56.17 11100|UZ Tashkent 41.31 69.28 100000|VU Port Vila -17.74 168.32
VE Caracas 10.49 -66.88 1010|VN Hanoi 21.03 105.84 100000|VG Road Town 18.43 -64.62 VG1110|VI Charlotte Amalie 18.34 -64.93 00802
WF Mata-Utu -13.28 -176.18 98600|EH Laayoune 27.15 -13.20 70000|YE Sana'a 15.35 44.21|ZM Lusaka -15.41 28.29 10101|ZW Harare -17.83 31.05
AX Mariehamn 60.10 19.94 22100
`;

const REGIONS: Record<string, string> = {
  ...regions(`AL Alabama|AK Alaska|AZ Arizona|AR Arkansas|CA California|CO Colorado|CT Connecticut|DE Delaware
    DC District of Columbia|FL Florida|GA Georgia|HI Hawaii|ID Idaho|IL Illinois|IN Indiana|IA Iowa|KS Kansas
    KY Kentucky|LA Louisiana|ME Maine|MD Maryland|MA Massachusetts|MI Michigan|MN Minnesota|MS Mississippi|MO Missouri
    MT Montana|NE Nebraska|NV Nevada|NH New Hampshire|NJ New Jersey|NM New Mexico|NY New York|NC North Carolina
    ND North Dakota|OH Ohio|OK Oklahoma|OR Oregon|PA Pennsylvania|RI Rhode Island|SC South Carolina|SD South Dakota
    TN Tennessee|TX Texas|UT Utah|VT Vermont|VA Virginia|WA Washington|WV West Virginia|WI Wisconsin|WY Wyoming`),
  ...regions(`AB Alberta|BC British Columbia|MB Manitoba|NB New Brunswick|NL Newfoundland and Labrador|NS Nova Scotia
    ON Ontario|PE Prince Edward Island|QC Québec|SK Saskatchewan`),
};

export interface Town {
  country: string;
  name: string;
  /** "TX"; where that is not usual, the whole name. */
  regionCode: string;
  region: string;
  latitude: number;
  longitude: number;
  postalCodes: string[];
}

/** By country, the larger towns first. */
export const GAZETTEER = new Map<string, Town[]>();
for (const town of [...readTowns(), ...readCapitals()]) {
  GAZETTEER.set(town.country, [...(GAZETTEER.get(town.country) ?? []), town]);
}

const ENGLISH = `Main Street|Maple Avenue|Market Street|Park Avenue|Oak Street|Washington Avenue|Pine Street|Elm Street
  Cedar Lane|Lake Drive|River Road|Hillside Drive|Sunset Boulevard|Church Street|Second Street|Lincoln Avenue`;
const BRITISH = `High Street|Station Road|Church Road|Victoria Street|King Street|Queen Street|Mill Lane|Park Road
  Albert Road|Green Lane|The Crescent|Market Street|Bridge Street`;
const SPANISH = `Calle Mayor|Calle Real|Avenida de la Constitución|Calle del Sol|Avenida de la Libertad|Calle San Juan
  Plaza de España|Paseo del Parque`;
const PORTUGUESE = `Rua Augusta|Avenida da Liberdade|Rua das Flores|Rua do Comércio|Rua Direita|Avenida Central
  Travessa do Carmo`;
const FRENCH = `Rue de la République|Avenue Victor Hugo|Rue du Marché|Boulevard Voltaire|Rue de l'Église
  Place de la Gare|Rue des Lilas`;
const GERMAN = `Hauptstraße|Bahnhofstraße|Gartenstraße|Goethestraße|Schillerstraße|Lindenallee|Marktplatz|Kirchgasse`;
const ITALIAN = `Via Roma|Via Garibaldi|Corso Italia|Via Dante|Via Verdi|Piazza del Popolo|Viale Europa`;
const DUTCH = `Kerkstraat|Dorpsstraat|Stationsweg|Prinsengracht|Molenstraat|Schoolstraat`;
const OTHERS = `Independence Avenue|Station Road|Market Street|Republic Avenue|Airport Road|Park Road|Harbour Street`;

const LANGUAGES: { countries: string; streets: string; numberLast?: boolean }[] = [
  { countries: 'US CA PR GU VI AS MP', streets: ENGLISH },
  { countries: 'GB AU NZ IE IM JE GG ZA MT GI', streets: BRITISH },
  {
    countries: 'ES MX AR BO CL CO CR CU DO EC SV GT HN NI PA PY PE UY VE GQ AD',
    streets: SPANISH,
    numberLast: true,
  },
  { countries: 'PT BR AO MZ CV GW ST TL', streets: PORTUGUESE, numberLast: true },
  { countries: 'FR BE LU MC GF GP MQ RE YT PF NC BL MF PM WF SN CI', streets: FRENCH },
  { countries: 'DE AT CH LI', streets: GERMAN, numberLast: true },
  { countries: 'IT SM VA', streets: ITALIAN, numberLast: true },
  { countries: 'NL SR CW AW BQ SX', streets: DUTCH, numberLast: true },
];

/** What streets are called there, and whether the house number follows the name. */
export function streetsOf(country: string): { names: string[]; numberLast: boolean } {
  const language = LANGUAGES.find(({ countries }) => countries.split(' ').includes(country));
  return { names: entries(language?.streets ?? OTHERS), numberLast: language?.numberLast ?? false };
}

function* readTowns(): Generator<Town> {
  let country = '';
  for (const line of TOWNS.trim().split('\n')) {
    const [name = '', regionCode = '', latitude, longitude, codes = ''] = line.split('|');
    if (!regionCode) {
      country = name;
      continue;
    }
    const isTwoPart = ['CA', 'GB', 'NL'].includes(country);
    yield {
      country,
      name,
      regionCode,
      region: REGIONS[regionCode] ?? regionCode,
      latitude: Number(latitude),
      longitude: Number(longitude),
      postalCodes: codes.match(isTwoPart ? /\S+ \S+/g : /\S+/g) ?? [],
    };
  }
}

function* readCapitals(): Generator<Town> {
  for (const entry of entries(CAPITALS)) {
    const [, country = '', name = '', latitude, longitude, code] =
      /^(\w\w) (.+?) (-?[\d.]+) (-?[\d.]+)(?: (.+))?$/.exec(entry) ?? [];
    yield {
      country,
      name,
      regionCode: name,
      region: name,
      latitude: Number(latitude),
      longitude: Number(longitude),
      postalCodes: code ? [code] : [],
    };
  }
}

function regions(text: string): Record<string, string> {
  return Object.fromEntries(entries(text).map((entry) => [entry.slice(0, 2), entry.slice(3)]));
}

function entries(text: string): string[] {
  return text.trim().split(/\s*[|\n]\s*/);
}
