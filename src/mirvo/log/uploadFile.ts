import { type HttpReply, platform } from '../platform';

/** Ms for the whole upload: a few megabytes over a slow line. */
const timeout = 60000;

/** A text as the one part of a multipart form. */
export function formOf(fileName: string, text: string): { headers: Record<string, string>; body: string } {
  const boundary = `${'-'.repeat(27)}${platform.now().toString(16)}`;
  const body = [
    `--${boundary}`,
    `Content-Disposition: form-data; name="${fileName}"; filename="${fileName}"`,
    'Content-Type: application/octet-stream',
    '',
    text,
    `--${boundary}--`,
    '',
  ].join('\r\n');
  return { headers: { 'Content-Type': `multipart/form-data; boundary=${boundary}` }, body };
}

export function uploadFile(url: string, text: string, fileName: string): Promise<HttpReply> {
  return new Promise((done) => {
    platform.request({ url, method: 'POST', ...formOf(fileName, text), timeout }, done);
  });
}
