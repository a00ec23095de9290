/*
 * Lists the joint-purchase offers, narrowed by id, keyword and category, with the extras shown
 * around them.
 */
import { paged, handle } from '../core/handlers'
import { classifies } from '../product/catalogue/varieties'
import { offers } from './offers'

const FACES = ['carnation-pink', 'tulip-red', 'lily-white', 'sunflower-yellow']

/** Goods that many buyers take together. */
handle({
  'mall/getCollectProducts': (request, context) => {
    const { q__id: id, q__name__icontains: keyword, q__pproduct__classify_id: classify } = request
    const all = offers(context)
    // A filter that is absent lets everything through; so does a category of 0 or one that is no
    // number.
    const wanted = all.filter(
      (offer) =>
        (!id || offer.id === Number(id)) &&
        offer.name.includes(keyword ?? '') &&
        (!Number(classify) || offer.classifyid === Number(classify)),
    )
    // The categories come from all offers and not from the filtered ones, so choosing one leaves
    // the others available.
    return {
      ...paged(wanted, request),
      collectclassify: classifies.filter((each) => all.some(({ classifyid }) => classifyid === each.id)),
      mockusersicon: FACES.map((name) => `${context.origin}/pictures/${name}.webp`),
      mphone: '0871-65000000',
      notice: '集采商品按整扎装箱，下单后次日发车。',
    }
  },
})
