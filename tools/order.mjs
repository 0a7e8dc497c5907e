import { relative, resolve, sep } from 'node:path';

/** The folders of `app/` from the ground up: each calls only those before it. `npm run lint` holds it. */
const order = [
  'core',
  'words',
  'config',

  'navigation',
  'settings',
  'history',
  'subscription',
  'server',
  'notices',
  'web',
  'messages',
  'library',
  'bookmarks',
  'dialogs',
  'folders',
  'catalog',
  'playback',
  'downloads',
  'synchronization',
  'session',
  'account',
  'kids',
  'push',
  'quickActions',
  'sharing',
  'sheets',
  'storage',
  'startup',
  'migrations',

  'ui',
  'frame',
  'screens',
  'rules',
];
const isUnseen = (/** @type {string} */ folder) => order.indexOf(folder) < order.indexOf('ui');

/**
 * Why `from` must not import `to`, both as paths in the project; nothing: it may.
 * @param {string[]} from @param {string[]} to
 */
function faultOf([house, folder = '', file], [otherHouse, other = '', otherFile = '']) {
  if (house !== 'app') return otherHouse === 'app' && `\`${house}\` knows nothing of the app.`;
  if (file === undefined) return undefined; // the files beside the folders put everything together
  if (otherHouse === 'devstore' || (otherHouse === 'phone' && /^(web|memory)$/.test(other)))
    return "The app knows only the phone's contract, `phone/index.ts`.";
  if (otherHouse !== 'app' || other === folder) return undefined;
  if (!otherFile && !order.includes(other))
    return `\`${other}\` puts everything together: nothing below may import it.`;
  if (other !== 'core' && /^(slice|handler)$/.test(otherFile))
    return "A subject's door is its actions, queries and types.";
  if (/^(rules|frame)$/.test(folder) && /^(creators|requests)$/.test(otherFile))
    return `\`${folder}\` travels before the first picture: what it calls belongs in \`${other}/actions.ts\`.`;
  if (order.indexOf(other) < order.indexOf(folder)) return undefined;
  return (
    `\`${folder}\` stands below \`${other}\`. What needs both belongs in \`${other}\` or above it; ` +
    'what follows from an action is a rule (app/rules); what is lacking may also be handed in by who calls.'
  );
}

const rule = {
  create(/** @type {{ cwd: string, filename: string, report(fault: object): void }} */ context) {
    const from = relative(context.cwd, context.filename).split(sep);
    const [house, folder = '', file] = from;
    const isInFolder = house === 'app' && file !== undefined;
    if (isInFolder && !order.includes(folder)) {
      const message = `\`${folder}\` has no place yet: name it in tools/order.mjs, behind all that it calls.`;
      return { Program: (/** @type {object} */ node) => context.report({ node, message }) };
    }
    const check = (/** @type {{ source?: { value?: unknown } | null }} */ node) => {
      const name = node.source?.value;
      if (typeof name !== 'string') return;
      const to = relative(context.cwd, resolve(context.filename, '..', name)).split(sep);
      const message = name.startsWith('.')
        ? faultOf(from, to)
        : isInFolder && isUnseen(folder) && /^react(-redux)?$/.test(name) && 'Only what is seen knows React.';
      if (message) context.report({ node, message });
    };
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      TSImportType: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    };
  },
};

export default { meta: { name: 'house' }, rules: { order: rule } };
