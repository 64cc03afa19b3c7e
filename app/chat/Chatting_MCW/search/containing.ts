import type { ExpressionBuilder, StringReference } from 'kysely';

/** The store's `like` knows no capital of "é", so each letter is asked for in both its forms. */
function eitherCase(sign: string): string {
  const forms = [...new Set([sign, sign.toLowerCase(), sign.toUpperCase()])].filter(
    (form) => [...form].length === 1,
  );
  return forms.length > 1 || '*?['.includes(sign) ? `[${forms.join('')}]` : sign;
}

/** A condition: the column holds this text, in whatever case. No sign of it has a meaning of its own. */
export const containing = <DB, TB extends keyof DB>(
  eb: ExpressionBuilder<DB, TB>,
  column: StringReference<DB, TB>,
  term: string,
) => eb.fn<boolean>('glob', [eb.val(`*${[...term].map(eitherCase).join('')}*`), column]);
