/** Kinds of things that a user can keep as favourites. */
export type FavouriteKind = 'product' | 'supplier' | 'reccolumn' | 'shopproduct' | 'shopseller' | 'live' | (string & {})

declare module '../contract' {
  interface ApiContract {
    'user/addUserCollection': Call<{ model: FavouriteKind; objid: number | string; title?: string }, object>
    /** a list, or a text in which each id is followed by "," */
    'user/delUserCollection': Call<{ ids: string | number[]; tag: FavouriteKind }, object>
  }
}
