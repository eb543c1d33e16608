import { displayLanguage } from '../translation/translation-service';

const LANGUAGES = ['es', 'pt', 'fr', 'de', 'it', 'ar', 'ja', 'ru'];

/** English names, each with its translations in the order of `LANGUAGES`. */
const NAMES = new Map(
  `
  January Enero Janeiro Janvier Januar Gennaio يناير 1月 Январь
  Jan Ene Jan Jan Jan Gen ينا 1月 Янв
  February Febrero Fevereiro Février Februar Febbraio فبراير 2月 Февраль
  Feb Feb Fev Fév Feb Feb فبر 2月 Фев
  March Marzo Março Mars März Marzo مارس 3月 Март
  Mar Mar Mar Mar Mär Mar مار 3月 Мар
  April Abril Abril Avril April Aprile أبريل 4月 Апрель
  Apr Abr Abr Avr Apr Apr أبر 4月 Апр
  May Mayo Maio Mai Mai Maggio مايو 5月 Май
  June Junio Junho Juin Juni Giugno يونيو 6月 Июнь
  Jun Jun Jun Juin Jun Giu يون 6月 Июн
  July Julio Julho Juillet Juli Luglio يوليو 7月 Июль
  Jul Jul Jul Juil Jul Lug يول 7月 Июл
  August Agosto Agosto Août August Agosto أغسطس 8月 Август
  Aug Ago Ago Août Aug Ago أغس 8月 Авг
  September Septiembre Setembro Septembre September Settembre سبتمبر 9月 Сентябрь
  Sep Sep Set Sep Sep Set سبت 9月 Сен
  October Octubre Outubro Octobre Oktober Ottobre أكتوبر 10月 Октябрь
  Oct Oct Out Oct Okt Ott أكت 10月 Окт
  November Noviembre Novembro Novembre November Novembre نوفمبر 11月 Ноябрь
  Nov Nov Nov Nov Nov Nov نوف 11月 Ноя
  December Diciembre Dezembro Décembre Dezember Dicembre ديسمبر 12月 Декабрь
  Dec Dic Dez Déc Dez Dic ديس 12月 Дек
  Monday Lunes Segunda-feira Lundi Montag Lunedì الاثنين 月曜日 Понедельник
  Mon Lun Seg Lun Mon Lun الا 月 Пн
  Tuesday Martes Terça-feira Mardi Dienstag Martedì الثلاثاء 火曜日 Вторник
  Tue Mar Ter Mar Die Mar الث 火 Вт
  Wednesday Miércoles Quarta-feira Mercredi Mittwoch Mercoledì الأربعاء 水曜日 Среда
  Wed Mié Qua Mer Mit Mer الأ 水 Ср
  Thursday Jueves Quinta-feira Jeudi Donnerstag Giovedì الخميس 木曜日 Четверг
  Thu Jue Qui Jeu Don Gio الخ 木 Чт
  Friday Viernes Sexta-feira Vendredi Freitag Venerdì الجمعة 金曜日 Пятница
  Fri Vie Sex Ven Fre Ven الج 金 Пт
  Saturday Sábado Sábado Samedi Samstag Sabato السبت 土曜日 Суббота
  Sat Sáb Sáb Sam Sam Sab الس 土 Сб
  Sunday Domingo Domingo Dimanche Sonntag Domenica الأحد 日曜日 Воскресенье
  Sun Dom Dom Dim Son Dom الأ 日 Вс
  AM am am am am am ص am am
  PM pm pm pm pm pm م pm pm
  `
    .trim()
    .split('\n')
    .map((line) => {
      const [english = '', ...names] = line.trim().split(' ');
      return [english, names];
    }),
);

const ENGLISH_NAME = new RegExp(`(?<![A-Za-z])(${[...NAMES.keys()].join('|')})(?![A-Za-z])`, 'g');

/** Puts the English month and weekday names of a written date, and its AM or PM, into the display language. */
export function translateDateNames(text: string): string {
  const language = displayLanguage();
  const column = LANGUAGES.indexOf(language);
  return text.replace(ENGLISH_NAME, (name) => {
    if (language === 'en' && name.endsWith('M')) return name.toLowerCase();
    return NAMES.get(name)?.[column] ?? name;
  });
}
