import { createHash } from 'node:crypto';
import type { Plugin } from 'vite';

const anywhere = "'self' http: https:"; // covers, samples and payments lie on the hosts that the store names

const policyFor = (scripts: readonly string[]) =>
  Object.entries({
    'default-src': "'none'",
    'script-src': ["'self'", ...scripts].join(' '),
    'style-src': "'self' 'unsafe-inline'",
    'img-src': `${anywhere} data: blob:`,
    'media-src': `${anywhere} blob:`,
    'connect-src': anywhere,
    'worker-src': "'self'",
    'frame-src': anywhere,
    'manifest-src': "'self'",
    'form-action': "'none'",
    'base-uri': "'none'",
  })
    .map((rule) => rule.join(' '))
    .join('; ');

/** Tells the browser that only the scripts of this build may run in its pages. */
export const contentPolicy: Plugin = {
  name: 'content-policy',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(html) {
      const scripts = [...html.matchAll(/<script>([^]*?)<\/script>/g)].map(
        ([, text = '']) => `'sha256-${createHash('sha256').update(text).digest('base64')}'`,
      );
      const charset = '<meta charset="utf-8" />';
      if (!html.includes(charset)) throw new Error('The page has no place for its content policy');
      const policy = `<meta http-equiv="Content-Security-Policy" content="${policyFor(scripts)}" />`;
      return html.replace(charset, () => `${charset}\n    ${policy}`);
    },
  },
};
