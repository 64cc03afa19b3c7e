// Pieces of the chat's queries.
import { sql } from 'kysely';

/** A list of any length as one parameter. */
export const listed = <T>(values: readonly T[]) =>
  sql<T>`(select value from json_each(${JSON.stringify(values)}))`;

/** Recipient rows of what the user got or sent; written so that the database does not go through all of those. */
export const concerns = (userId: number) => sql<boolean>`${userId} in ("UserId", "SenderId")`;
