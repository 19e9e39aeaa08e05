import { decodeLoosely } from '@/base/decodeLoosely';
import { HomeAllowances } from '../gateway/HomeAllowances';
import type { Servers } from '../Servers';
import { paths } from './urlConfig';
import type { Visit } from './Web';

const LOGS = '/varnok/cgi-bin/Varnok/Varnok_TransFile';
const MOST_LOGGED = 1000;
/** Errors of one request that are noted. */
const MOST_ERRORS = 20;
/** Texts that are kept take time and room: so many from one address. */
const PACE = { perSecond: 1 / 60, burst: 10 };
/** The level of an error; what has a lower one is only told. */
const ERROR = 4;

/** What players and their games report. It comes from anybody, so that it is kept and shown, never believed. */
export function serveReports({ web, log, archive, accounts, settings, clock }: Servers): void {
  const texts = new HomeAllowances(clock, PACE);
  const mayWrite = ({ request }: Visit) => texts.take(request.address);
  const quoted = (text: string) => JSON.stringify(text.slice(0, MOST_LOGGED));

  accounts.whenForgotten.push(({ uin }) => archive.forget(uin));

  const takeFeedback = ({ text, request }: Visit) => {
    const [, writer] = /\bUin:(\d+)/.exec(text) ?? [];
    log('info', `player ${writer ?? 0} has sent feedback`);
    archive.keep(writer ? `feedback-of-${writer}` : 'feedback', text, request.address);
    return { result: 0 };
  };
  web.serve('POST', paths.Feedback, takeFeedback, { admits: mayWrite });

  // The log of a player who has sent feedback.
  const takeLog = ({ query, text, request }: Visit) => {
    const uin = Number(query.get('uin'));
    const content = partOf(text);
    if (!content) return { result: -1 };
    log('info', `player ${uin} has sent his log`);
    archive.keep(`log-of-${uin}`, content, request.address);
    return { result: 0 };
  };
  web.serve('POST', LOGS, takeLog, {
    longestBody: settings.http.longestLog,
    admits: (visit) => accounts.has(Number(visit.query.get('uin'))) && mayWrite(visit),
  });

  web.serve('GET', '/grelm/grelm', ({ query }) => {
    for (const { level, text } of errorsOf(query)) {
      log(
        level < ERROR ? 'info' : 'warn',
        `script error of player ${Number(query.get('uin'))}: ${quoted(text)}`,
      );
    }
    return {};
  });

  // Measures of speed, and counts of events.
  for (const path of ['/cgi-bin/r.cgi', '/cgi-bin/data_report_collection']) {
    web.serve('GET', path, ({ query }) => {
      log('info', `measured: ${quoted(`${query}`)}`);
      return {};
    });
  }
}

/** The one part of a multipart form; nothing when the text is none. */
function partOf(form: string): string | undefined {
  const [boundary = ''] = form.split('\r\n', 1);
  const begin = form.indexOf('\r\n\r\n') + 4;
  const end = form.lastIndexOf(`\r\n${boundary}--`);
  return begin > 4 && end > begin ? form.slice(begin, end) : undefined;
}

/** One request carries several errors: "msg[0]", "target[0]", "msg[1]" and so on. All is encoded twice. */
function errorsOf(query: Visit['query']): { level: number; text: string }[] {
  const names = new Set([...query.keys()].filter((name) => /^msg(\[\d+\])?$/.test(name)));
  const marks = [...names].slice(0, MOST_ERRORS).map((name) => name.slice(3));
  return marks.map((mark) => {
    const member = (name: string) => decodeLoosely(query.get(name + mark) ?? '');
    const place = member('target') && ` (${member('target')}:${member('rowNum')}:${member('colNum')})`;
    return { level: Number(member('level') || ERROR), text: member('msg') + place };
  });
}
