/*
 * Answers requests for the catalogue that inventory items are built from. Categories and
 * characteristic types come straight from the catalogue module, while the model list joins the
 * catalogue's models with those the account has stored under itemModels. The POST route adds to
 * that second group, so a new model appears in the next list for its category. Both the type and
 * the model lists need a category_id in the query.
 */
import { z } from 'zod';
import { body, id, type App, type Call } from '../http.ts';
import { categories, categoryById, characteristicTypesOf, modelsOf } from '../inventory/catalogue.ts';
import { checkCharacteristics, itemName } from '../inventory/item-input.ts';
import { showModel } from '../inventory/views.ts';
import { query } from '../query.ts';
import { itemModels } from '../records/item.ts';
import { sendList } from '../resource.ts';
import { signedIn } from '../session.ts';

const base = '/api/v1/customer/genome';

const newModel = z.object({
  category_id: id,
  name: itemName,
  model: itemName,
  characteristic_ids: z.array(id).default([]),
});

const askedCategory = (c: Call) => categoryById(query(c, z.object({ category_id: id })).category_id);

export default function (app: App): void {
  app.get(`${base}/categories`, (c) =>
    sendList(c, signedIn(c), categories, {
      filters: {
        // One shared kind is enough: asking for two kinds keeps a category that has just the
        // second.
        room_category: (category, kinds) => kinds.some((kind) => category.room_categories.includes(kind)),
      },
    }),
  );

  app.get(`${base}/characteristic-types`, (c) =>
    sendList(c, signedIn(c), characteristicTypesOf(askedCategory(c))),
  );

  app.get(`${base}/object-models`, (c) => {
    const session = signedIn(c);
    const category = askedCategory(c);
    const own = session.list(itemModels).filter(({ category_id }) => category_id === category.id);
    return sendList(c, session, [...modelsOf(category), ...own], {
      view: showModel,
      filters: {
        // Here a model must have all the requested ids: asking for 3 and 5 drops a model that has
        // only 3. Number() is needed because includes compares strictly, so a text '3' would not
        // match 3.
        characteristic_id: (model, ids) => ids.every((id) => model.characteristic_ids.includes(Number(id))),
      },
    });
  });

  app.post(`${base}/object-models`, async (c) => {
    const { store, account } = signedIn(c);
    const model = await body(c, newModel);
    // Stands before the create call, so an error thrown here leaves no model behind.
    checkCharacteristics(categoryById(model.category_id), model.characteristic_ids);
    return c.json(showModel(store.create(itemModels, account.id, model)));
  });
}
