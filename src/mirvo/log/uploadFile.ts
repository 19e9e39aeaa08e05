import { type HttpReply, platform } from '../platform';

/** Ms for the whole upload: a few megabytes over a slow line. */
const timeout = 60000;

/** Posts a text as the one part of a multipart form. */
export function uploadFile(url: string, text: string, fileName: string): Promise<HttpReply> {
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
  const headers = { 'Content-Type': `multipart/form-data; boundary=${boundary}` };
  return new Promise((done) => {
    platform.request({ url, method: 'POST', headers, body, timeout }, done);
  });
}
